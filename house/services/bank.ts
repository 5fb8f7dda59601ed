/*
 * Plays the bank's side of a payment on a small HTTP server that starts with the first call of
 * pageFor. pageFor notes where the payment returns to and gives out the page's address; the server
 * finds that note by paymentId, shows the page, reports the outcome to house.payments and
 * redirects back.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { House } from '../house';
import { type Call, Refusal } from '../wire/answers';
import { bankPage } from './pages';

/** The card holder's bank. It lives on a port of its own, so that its page is a foreign one to the app. */
export class Bank {
  private server: Server | undefined;
  private readonly returns = new Map<string, string>();

  constructor(private readonly house: House) {}

  /** The address at which the bank asks about a payment. */
  async pageFor(id: string, { request, body }: Call): Promise<string> {
    const { hostname } = new URL(`http://${request.headers.host}`);
    // Only host names are compared, so the return address may be on another port. Parsing is
    // tested first because new URL throws on bad input.
    const back = URL.canParse(body.returnUrl) ? new URL(body.returnUrl) : undefined;
    if (!back || back.hostname !== hostname) throw new Refusal(400, 'getOperationNotAllowed');
    this.returns.set(id, back.href);
    const port = await this.open(hostname);
    return `http://${hostname}:${port}/?${new URLSearchParams({ returnUrl: back.href, paymentId: id })}`;
  }

  private async open(hostname: string): Promise<number> {
    this.server ??= createServer((request, response) => {
      const { pathname, searchParams } = new URL(request.url ?? '/', 'http://bank');
      const id = searchParams.get('paymentId') ?? '';
      const back = this.returns.get(id);
      if (!back) {
        response.writeHead(404).end();
        return;
      }
      if (pathname === '/') {
        response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(bankPage(id));
        return;
      }
      const target = new URL(back);
      // /lose goes back without a result or a paymentId; of the other paths, only /confirm submits
      // true.
      if (pathname !== '/lose') {
        target.searchParams.set('paymentId', id);
        this.house.payments.submit(id, pathname === '/confirm');
      }
      response.writeHead(302, { Location: target.href }).end();
    });
    const { server } = this;
    // Port 0 lets the system pick a free one; later calls reuse the listening server.
    if (!server.listening) await new Promise<void>((resolve) => server.listen(0, hostname, resolve));
    return (server.address() as AddressInfo).port;
  }

  close(): void {
    this.server?.closeAllConnections();
    this.server?.close();
  }
}
