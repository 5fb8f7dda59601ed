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
import { isRegistered } from './auctions/registrations';
import { TimedSales } from './auctions/timed-sales';
import { levers } from './levers';
import { makeLot, seedSales } from './seed/seed';
import { seedPeople } from './seed/seed-people';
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
import { type Call, type Operation, Refusal } from './wire/answers';
import { Gateway } from './wire/gateway';
import type { Frame } from './wire/line';
import { Log } from './wire/log';
import { Clock } from './world/clock';
import type { Kind } from './world/objects';
import { newUser, type User } from './world/people';
import { isTimed, type Lot, type Sale } from './world/sales';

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
  readonly session = new Session();
  readonly log = new Log();
  readonly outbox = new Outbox(() => this.clock.now);
  readonly captcha = new Captcha(() => this.clock.now);
  readonly identity = new Identity(this);
  readonly payments = new Payments(this);
  readonly bank = new Bank(this);
  readonly sales = new Map<number, Sale>();
  readonly lots = new Map<number, Lot>();
  readonly users = new Map<number, User>();
  timed!: TimedSales;
  live!: LiveSales;

  private lastId = 0;
  private runs: boolean;
  private readonly gateway = new Gateway({
    log: this.log,
    now: () => this.clock.now,
    userOf: (request) => this.bearer(request)?.id,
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
    for (const kept of [this.sales, this.lots, this.users]) kept.clear();
    this.outbox.clear();
    this.payments.clear();
    for (const sale of seedSales(at, big)) this.add(sale);
    for (const user of seedPeople(this.sales, at, () => this.nextId()).values())
      this.users.set(user.id, user);
    this.timed = new TimedSales(this);
    this.live = new LiveSales(this);
    this.auto = this.runs;
  }

  nextId(): number {
    return ++this.lastId;
  }

  get rules() {
    return this.gateway.rules;
  }

  recordFrame = (frame: Frame): void => {
    this.log.add({ time: this.clock.now, ...frame });
  };

  // What is for sale

  allSales(): Sale[] {
    return [...this.sales.values()];
  }

  sale(id: number): Sale {
    const sale = this.sales.get(id);
    if (!sale) throw new Refusal(404, 'sale.not.found');
    return sale;
  }

  lot(id: number): Lot {
    const lot = this.lots.get(id);
    if (!lot) throw new Refusal(404, 'lot.not.found');
    return lot;
  }

  private add(sale: Sale): void {
    this.sales.set(sale.id, sale);
    for (const lot of sale.lots) this.lots.set(lot.id, lot);
  }

  /** A lot that turned up after the catalogue was printed. */
  addLot(sale: Sale, kind: Kind): Lot {
    const lot = makeLot(sale, Math.max(...sale.lots.map(({ num }) => num)) + 1, kind);
    sale.lots.push(lot);
    this.lots.set(lot.id, lot);
    return lot;
  }

  /** Whether auctioneers and rivals work by themselves. */
  get auto(): boolean {
    return this.runs;
  }

  set auto(on: boolean) {
    this.runs = on;
    this.timed.auto = on;
    this.live.auto = on;
  }

  /** The hammer falls. */
  finish(lot: Lot, sold: boolean): void {
    lot.outcome = sold && lot.price > 0 ? 'sold' : 'unsold';
    lot.closedAt = this.clock.seconds;
    const winner = lot.outcome === 'sold' && this.users.get(lot.leader ?? 0);
    if (winner) {
      this.outbox.notify(winner, 'wonLot', `Lot ${lot.num} is yours for ${lot.price} ${lot.sale.currency}`, {
        type: 'TENDERING',
        deepLinkUriEnum: 'my-sales',
      });
    }
  }

  closeSale(sale: Sale): void {
    sale.status = 'CLOSED';
    if (this.runs) this.clock.after(60_000, () => this.reopen(sale));
  }

  /** Puts the same catalogue up for sale again, so that there is always something to bid for. */
  private reopen(sale: Sale): void {
    const id = Math.max(1000, ...this.sales.keys()) + 1;
    const date = this.clock.seconds + 60;
    const again: Sale = { ...sale, id, status: 'CREATED', date, lots: [] };
    again.lots = sale.lots.map(({ num, kind, photos, low, high }) => {
      const end = isTimed(sale) ? date + num * 60 : 0;
      return { ...makeLot(again, num, kind, end), photos, low, high };
    });
    this.add(again);
    for (const { registrations } of this.users.values()) {
      const before = registrations.get(sale.id);
      if (before) registrations.set(id, { ...before, id: this.nextId(), sale: again });
    }
    this.live.open(again);
    this.timed.planClosing();
  }

  /** Where a sale's video comes from. Only the first service's is here; the others' tokens open nothing. */
  streamOf({ id, video }: Sale, { headers }: IncomingMessage): object {
    if (video === 'RED5')
      return { provider: video, serverIp: `http:${headers.host}`, streamId: `sale-${id}` };
    return video ? { provider: video, streamId: `sale-${id}`, subscriberToken: `token-${id}` } : {};
  }

  // People

  userByEmail(email: unknown): User | undefined {
    const wanted = String(email).trim().toLowerCase();
    return [...this.users.values()].find((user) => user.email === wanted);
  }

  addUser(email: string, password: string): User {
    const user = newUser(this.nextId(), email.trim().toLowerCase(), password);
    this.users.set(user.id, user);
    return user;
  }

  /** Whose token came with the request, if it is good. */
  bearer(request: IncomingMessage, use: 'access' | 'refresh' = 'access'): User | undefined {
    return this.userOf(request.headers.authorization?.replace(/^Bearer /, ''), use);
  }

  userOf(token: string | undefined, use: 'access' | 'refresh'): User | undefined {
    return this.session.read(token, use, this.clock.seconds, (id) => this.users.get(id));
  }

  tokensFor(user: User) {
    const issue = (use: 'access' | 'refresh') => this.session.issue(user, use, this.clock.seconds);
    return { accessToken: issue('access'), refreshToken: issue('refresh') };
  }

  member(request: IncomingMessage): User {
    const user = this.bearer(request);
    if (!user) throw new Refusal(401, 'user.not.signed.in');
    return user;
  }

  /** An operation for signed-in users only. */
  forMember =
    (operation: (user: User, call: Call) => unknown): Operation =>
    (call) =>
      operation(this.member(call.request), call);

  userRecord({ id, email, cards, preferences, record }: User): object {
    return { ...record, userId: id, mail: email, creditCards: cards, preferences };
  }

  lotsWonBy(user: User): Lot[] {
    return [...this.lots.values()]
      .filter((lot) => lot.outcome === 'sold' && lot.leader === user.id)
      .sort((a, b) => b.closedAt! - a.closedAt! || b.id - a.id);
  }

  /** A lot that one of the user's alerts has been waiting for. */
  addHit(user: User, alertId: number, lot: Lot): void {
    const alert = user.alerts.find(({ id }) => id === alertId);
    if (!alert) throw new Refusal(404, 'alert.not.found');
    alert.hits.unshift(lot);
    this.outbox.notify(user, 'newAlert', `A new lot for your alert “${alert.query}”`, {
      type: 'ALERT',
      deepLinkUriEnum: 'alerts',
    });
  }

  register(user: User, sale: Sale): void {
    if (user.registrations.has(sale.id)) return;
    const askedAt = this.clock.seconds;
    const { limit } = sale.admission;
    user.registrations.set(sale.id, { id: this.nextId(), sale, askedAt, limit });
    const check = () => {
      if (!isRegistered(user, sale, this.clock.seconds)) return;
      this.outbox.notify(user, 'validatedRegistration', `You may bid in sale ${sale.id}`, {
        deepLinkUriEnum: 'sale',
        saleId: String(sale.id),
      });
    };
    if (sale.admission.reviews) this.clock.after(31_000, check);
    else check();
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
    return `http://localhost:${(server.address() as AddressInfo).port}`;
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
