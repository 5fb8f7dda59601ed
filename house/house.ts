import {
  createServer,
  type IncomingMessage,
  type RequestListener,
  type Server,
  type ServerResponse,
} from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { bids, onlineBids } from './auctions/bids';
import { LiveSales } from './auctions/live-sales';
import { TimedSales } from './auctions/timed-sales';
import { levers } from './developers/levers';
import { seedPeople } from './seed/people';
import { seedSales } from './seed/sales';
import { account } from './services/account';
import { authentication } from './services/authentication';
import { Bank } from './services/bank';
import { Captcha } from './services/captcha';
import { catalogue } from './services/catalogue';
import { devices } from './services/devices';
import { files } from './services/files';
import { Identity } from './services/identity';
import { Outbox } from './services/outbox';
import { Payments } from './services/payments';
import { Session } from './services/session';
import { Refusal } from './wire/answers';
import { Gateway } from './wire/gateway';
import type { Frame } from './wire/line';
import { Log } from './wire/log';
import { Clock } from './world/clock';
import { People } from './world/people';
import { Sales } from './world/sales';

export interface HouseOptions {
  /** Lets the auctioneers and the rival bidders work by themselves. */
  auto?: boolean;
  /** Adds the thousands of lots that benchmarks need. */
  big?: boolean;
}

/** The auction house: every backend of the app in one process, all in memory. */
export function createHouse(options: HouseOptions = {}): House {
  return new House(options);
}

/** What the app must send as `Authorization-Api`. */
export const apiKey = 'the-house-on-this-machine';

const mainGateway = '/brisel-zqw/tarnwick';

export class House {
  readonly clock = new Clock();
  readonly sales = new Sales();
  readonly people = new People();
  readonly session = new Session(this.people, this.clock);
  readonly log = new Log();
  readonly outbox = new Outbox(() => this.clock.now);
  readonly captcha = new Captcha(() => this.clock.now);
  readonly identity = new Identity(this);
  readonly payments = new Payments(this);
  readonly bank = new Bank(this);
  /** Where it listens. */
  address: string | undefined;
  timed!: TimedSales;
  live!: LiveSales;

  private lastId = 0;
  private runs: boolean;
  private readonly gateway = new Gateway({
    log: this.log,
    now: () => this.clock.now,
    userOf: (request) => this.session.bearer(request)?.id,
    admit: (prefix, request) => this.admit(prefix, request),
  });
  private readonly sockets = new WebSocketServer({ noServer: true });
  private server: Server | undefined;

  constructor({ auto = false, big }: HouseOptions) {
    this.runs = auto;
    this.reset({ big });
    this.gateway.mount(`${mainGateway}/tyrn`, authentication(this), '/tyrn');
    this.gateway.mount(mainGateway, { ...catalogue(this), ...account(this), ...bids(this) });
    this.gateway.mount('/online/brisel', onlineBids(this));
    this.gateway.mount('/payment', this.payments.service);
    this.gateway.mount('', { ...files, ...levers(this), ...devices(this) });
  }

  /** Starts over with the seeded sales and people, dated from `at` in Unix seconds. */
  reset({ at = this.clock.seconds, big = false }: { at?: number; big?: boolean } = {}): void {
    this.clock.stop();
    this.timed?.line.cut();
    this.live?.cut();
    this.lastId = 10_000;
    for (const kept of [this.sales, this.people, this.outbox, this.payments]) kept.clear();
    for (const sale of seedSales(at, big)) this.sales.add(sale);
    seedPeople(this, at);
    this.timed = new TimedSales(this);
    this.live = new LiveSales(this);
    this.auto = this.runs;
  }

  nextId = (): number => ++this.lastId;

  get rules() {
    return this.gateway.rules;
  }

  recordFrame = (frame: Frame): void => {
    this.log.add({ time: this.clock.now, ...frame });
  };

  /** Whether auctioneers and rivals work by themselves. */
  get auto(): boolean {
    return this.runs;
  }

  set auto(on: boolean) {
    this.runs = on;
    this.timed.auto = on;
    this.live.auto = on;
  }

  // The wire

  /** Whether it knows an operation, such as "GET /dozVesko/lot/{id}". */
  answers(operation: string): boolean {
    return this.gateway.knows(operation);
  }

  /** Answers the request, or returns false when it is not for the house. */
  handle(request: IncomingMessage, response: ServerResponse): boolean {
    const url = new URL(request.url ?? '/', 'http://house');
    if (!this.gateway.owns(url)) return false;
    // What fails here is the connection itself: the caller has gone.
    this.gateway.answer(request, response, url).catch(() => response.destroy());
    return true;
  }

  /** Opens a web socket, or returns false when it is not for the house. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): boolean {
    const { pathname } = new URL(request.url ?? '/', 'http://house');
    const open = (accept: (socket: WebSocket) => void) => {
      this.sockets.handleUpgrade(request, socket, head, accept);
      return true;
    };
    if (pathname === '/online/brisel/ws') return open((channel) => this.timed.connect(channel));
    const opened = this.live.get(Number(/^\/brisel\/ws\/(\d+)$/.exec(pathname)?.[1]));
    return opened !== undefined && open((channel) => opened.room.connect(channel));
  }

  /** Opens on a port, a free one by default; `rest` answers what is not for the house. Returns the address. */
  async listen(port = 0, rest?: RequestListener): Promise<string> {
    const server = createServer((request, response) => {
      if (this.handle(request, response)) return;
      if (rest) rest(request, response);
      else response.writeHead(404).end();
    });
    server.on('upgrade', (request, socket, head) => {
      if (!this.upgrade(request, socket, head)) socket.destroy();
    });
    this.server = server;
    await new Promise<void>((resolve, reject) => {
      server.once('error', reject).listen(port, 'localhost', resolve);
    });
    this.address = `http://localhost:${(server.address() as AddressInfo).port}`;
    return this.address;
  }

  async close(): Promise<void> {
    this.clock.stop();
    this.timed.line.cut();
    this.live.cut();
    this.bank.close();
    this.server?.closeAllConnections();
    await new Promise<void>((resolve) => (this.server ? this.server.close(() => resolve()) : resolve()));
  }

  private admit(prefix: string, request: IncomingMessage): void {
    if (prefix.startsWith(mainGateway) && request.headers['authorization-api'] !== apiKey)
      throw new Refusal(403, 'api.key.wrong');
  }
}
