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
import { account } from './account';
import { Refusal } from './answers';
import { Auctioneer } from './auctioneer';
import { authentication } from './authentication';
import { bids, onlineBids } from './bids';
import { Captcha } from './captcha';
import { catalogue } from './catalogue';
import { Clock } from './clock';
import { files } from './files';
import { Gateway } from './gateway';
import { Identity } from './identity';
import type { Frame } from './line';
import { LiveRoom } from './live-room';
import type { Kind } from './objects';
import { Outbox } from './outbox';
import { newUser, type User } from './people';
import { isRegistered } from './registrations';
import { isOpen, isTimed, type Lot, type Sale } from './sales';
import { makeLot, seedSales } from './seed';
import { seedPeople } from './seed-people';
import { Session } from './session';
import { TimedSales } from './timed-sales';

export interface HouseOptions {
  /** What the app must send as `Authorization-Api`. */
  apiKey?: string;
  /** Lets the auctioneers and the rival bidders work by themselves. */
  auto?: boolean;
}

/** The auction house: every backend of the app in one process, all in memory. */
export function createHouse(options: HouseOptions = {}): House {
  return new House(options);
}

const mainGateway = '/brisel-zqw/tarnwick';

export class House {
  readonly clock = new Clock();
  readonly session = new Session();
  readonly outbox = new Outbox(() => this.clock.now);
  readonly captcha = new Captcha(() => this.clock.now);
  readonly identity = new Identity(this);
  readonly sales: Map<number, Sale>;
  readonly lots = new Map<number, Lot>();
  readonly users: Map<number, User>;
  readonly timed: TimedSales;
  /** Every live sale has a room, also before it starts. */
  readonly rooms = new Map<number, { room: LiveRoom; auctioneer: Auctioneer }>();

  private lastId = 10_000;
  private readonly apiKey: string;
  private readonly gateway = new Gateway((prefix, request) => this.admit(prefix, request));
  private readonly sockets = new WebSocketServer({ noServer: true });
  private server: Server | undefined;

  constructor({ apiKey = 'the-house-on-this-machine', auto = false }: HouseOptions) {
    this.apiKey = apiKey;
    const now = this.clock.seconds;
    this.sales = seedSales(now);
    for (const sale of this.sales.values()) for (const lot of sale.lots) this.lots.set(lot.id, lot);
    this.users = seedPeople(this.sales, now, () => this.nextId());
    this.timed = new TimedSales(this);
    for (const sale of this.sales.values()) this.openRoom(sale);
    this.auto = auto;
    this.gateway.mount(`${mainGateway}/tyrn`, authentication(this));
    this.gateway.mount(mainGateway, { ...catalogue(this), ...account(this), ...bids(this) });
    this.gateway.mount('/online/brisel', onlineBids(this));
    this.gateway.mount('', files);
  }

  nextId(): number {
    return ++this.lastId;
  }

  recordFrame = (_frame: Frame): void => {};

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

  /** Whether auctioneers and rivals work by themselves. */
  get auto(): boolean {
    return this.timed.auto;
  }

  set auto(on: boolean) {
    this.timed.auto = on;
    for (const { auctioneer } of this.rooms.values()) auctioneer.auto = on;
  }

  closeSale(sale: Sale): void {
    sale.status = 'CLOSED';
    if (this.auto) this.clock.after(60_000, () => this.reopen(sale));
  }

  /** Puts the same catalogue up for sale again, so that there is always something to bid for. */
  private reopen(sale: Sale): void {
    const now = this.clock.seconds;
    const again: Sale = {
      ...sale,
      id: Math.max(1000, ...this.sales.keys()) + 1,
      status: 'CREATED',
      date: now + 60,
    };
    again.lots = sale.lots.map((lot) => ({
      ...makeLot(again, lot.num, lot.kind, isTimed(sale) ? again.date + lot.num * 60 : 0),
      photos: lot.photos,
      low: lot.low,
      high: lot.high,
    }));
    this.sales.set(again.id, again);
    for (const lot of again.lots) this.lots.set(lot.id, lot);
    for (const { registrations } of this.users.values()) {
      const before = registrations.get(sale.id);
      if (before) registrations.set(again.id, { ...before, id: this.nextId(), sale: again });
    }
    this.openRoom(again);
    this.timed.planClosing();
    const opened = this.rooms.get(again.id);
    if (opened) opened.auctioneer.auto = this.auto;
  }

  private openRoom(sale: Sale): void {
    if (sale.type !== 'LIVE') return;
    const room = new LiveRoom(this, sale);
    this.rooms.set(sale.id, { room, auctioneer: new Auctioneer(this, room) });
    const underWay = sale.lots.find(isOpen);
    if (!underWay || (sale.status !== 'IN_PROGRESS' && sale.status !== 'PAUSED')) return;
    room.select(underWay);
    room.start(underWay.start);
    room.take(9001);
  }

  /** A lot that turned up after the catalogue was printed. */
  addLot(sale: Sale, kind: Kind): Lot {
    const lot = makeLot(sale, Math.max(...sale.lots.map(({ num }) => num)) + 1, kind);
    sale.lots.push(lot);
    this.lots.set(lot.id, lot);
    return lot;
  }

  changeLiveLot(lot: Lot, action: () => void): void {
    const opened = this.rooms.get(lot.sale.id);
    if (opened) opened.room.changeOrder(lot, action);
    else action();
  }

  streamOf(_sale: Sale, _request: IncomingMessage): object {
    return {};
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

  member(request: IncomingMessage): User {
    const user = this.bearer(request);
    if (!user) throw new Refusal(401, 'user.not.signed.in');
    return user;
  }

  userRecord({ id, email, cards, preferences, record }: User): object {
    return { ...record, userId: id, mail: email, creditCards: cards, preferences };
  }

  lotsWonBy(user: User): Lot[] {
    return [...this.lots.values()]
      .filter((lot) => lot.outcome === 'sold' && lot.leader === user.id)
      .sort((a, b) => b.closedAt! - a.closedAt! || b.id - a.id);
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

  /** Answers the request, or returns false when it is not for the house. */
  handle(request: IncomingMessage, response: ServerResponse): boolean {
    const url = new URL(request.url ?? '/', 'http://house');
    if (!this.gateway.owns(url)) return false;
    void this.gateway.answer(request, response, url);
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
    const opened = this.rooms.get(Number(/^\/brisel\/ws\/(\d+)$/.exec(pathname)?.[1]));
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
    for (const { room } of this.rooms.values()) room.line.cut();
    this.server?.closeAllConnections();
    await new Promise<void>((resolve) => (this.server ? this.server.close(() => resolve()) : resolve()));
  }

  private admit(prefix: string, request: IncomingMessage): void {
    if (prefix.startsWith(mainGateway) && request.headers['authorization-api'] !== this.apiKey)
      throw new Refusal(403, 'api.key.wrong');
  }
}
