import {
  createServer,
  type IncomingMessage,
  type RequestListener,
  type Server,
  type ServerResponse,
} from 'node:http';
import type { AddressInfo } from 'node:net';
import { Refusal } from './answers';
import { catalogue } from './catalogue';
import { Clock } from './clock';
import { files } from './files';
import { Gateway } from './gateway';
import type { Lot, Sale } from './sales';
import { seedSales } from './seed';

export interface HouseOptions {
  /** What the app must send as `Authorization-Api`. */
  apiKey?: string;
}

/** The auction house: every backend of the app in one process, all in memory. */
export function createHouse(options: HouseOptions = {}): House {
  return new House(options);
}

const mainGateway = '/brisel-zqw/tarnwick';

export class House {
  readonly clock = new Clock();
  private readonly apiKey: string;
  private readonly gateway = new Gateway((prefix, request) => this.admit(prefix, request));
  private server: Server | undefined;
  private sales: Map<number, Sale>;
  private readonly lots = new Map<number, Lot>();

  constructor({ apiKey = 'the-house-on-this-machine' }: HouseOptions) {
    this.apiKey = apiKey;
    this.sales = seedSales(this.clock.seconds);
    for (const sale of this.sales.values()) for (const lot of sale.lots) this.lots.set(lot.id, lot);
    this.gateway.mount(mainGateway, catalogue(this));
    this.gateway.mount('', files);
  }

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

  /** Answers the request, or returns false when it is not for the house. */
  handle(request: IncomingMessage, response: ServerResponse): boolean {
    const url = new URL(request.url ?? '/', 'http://house');
    if (!this.gateway.owns(url)) return false;
    void this.gateway.answer(request, response, url);
    return true;
  }

  /** Opens on a port, a free one by default; `rest` answers what is not for the house. Returns the address. */
  async listen(port = 0, rest?: RequestListener): Promise<string> {
    const server = createServer((request, response) => {
      if (this.handle(request, response)) return;
      if (rest) rest(request, response);
      else response.writeHead(404).end();
    });
    this.server = server;
    await new Promise<void>((resolve, reject) => {
      server.once('error', reject).listen(port, 'localhost', resolve);
    });
    return `http://localhost:${(server.address() as AddressInfo).port}`;
  }

  async close(): Promise<void> {
    this.clock.stop();
    this.server?.closeAllConnections();
    await new Promise<void>((resolve) => (this.server ? this.server.close(() => resolve()) : resolve()));
  }

  private admit(prefix: string, request: IncomingMessage): void {
    if (prefix.startsWith(mainGateway) && request.headers['authorization-api'] !== this.apiKey)
      throw new Refusal(403, 'api.key.wrong');
  }
}
