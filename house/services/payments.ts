import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { announce, limitFor, registrationRecord, review } from '../auctions/registrations';
import type { House } from '../house';
import { type Call, Document, Refusal, type Service } from '../wire/answers';
import { isLocal } from '../wire/gateway';
import type { Sale } from '../world/sale';
import type { Card, User } from '../world/user';
import { cardPage } from './pages';

/** What the house itself takes payments by; some auctioneers have identifiers of their own. */
export const merchantId = 'the-house-as-merchant';

/** How a payment goes: at once, over the bank's own page, to nowhere, only when somebody lets it, or not even there. */
type Course = 'pays' | 'asks' | 'refused' | 'expires' | 'waits' | 'declined';

interface Purpose {
  kind: 'card' | 'deposit' | 'raise';
  saleId?: number;
  euros?: number;
  /** What the payment brings about. */
  effect: () => void;
}

interface Payment extends Purpose {
  id: string;
  user: User;
  /** Unix milliseconds. */
  time: number;
  course: Course;
  submitted: boolean;
  decided: boolean;
  status: 'PENDING' | 'VALID' | 'INVALID';
}

/** From the decision about a payment until its status tells, in milliseconds. */
const settling = 4000;
const month = 30 * 86_400;

/** The stored cards' security codes that mean trouble. */
const codes: Record<string, Course> = { 300: 'asks', 400: 'refused', 500: 'waits', 600: 'declined' };

const prompt = { min: 0, max: 0, silent: false, lag: 0, oneByOne: true };

/** What every house puts beside the card page. This one lets the apps on this machine in, whatever their port. */
async function cardFrame(referer = ''): Promise<Document> {
  const page = await readFile(join(import.meta.dirname, '../../phone/card.html'), 'utf8');
  const site = URL.canParse(referer) ? new URL(referer).origin : '';
  const sites = isLocal(site) ? [site] : [];
  return new Document('text/html', page.replace('sites = []', `sites = ${JSON.stringify(sites)}`));
}

/** The payment service: cards, deposits and what raises a limit. */
export class Payments {
  /**
   * How long a bank takes to decide, if it ever does, and the house to act on that, in milliseconds; and whether a
   * sale takes one payment of a buyer at a time.
   */
  readonly levers = { ...prompt };
  private all: Payment[] = [];
  private readonly usedCards = new Set<unknown>();

  constructor(private readonly house: House) {}

  clear(): void {
    this.all = [];
    Object.assign(this.levers, prompt);
  }

  /** Every payment, the newest first. */
  books() {
    return this.all.map(({ effect: _, user, course, submitted, decided, ...payment }) => ({
      ...payment,
      user: user.email,
      waits: !decided && (course === 'waits' || this.levers.silent),
    }));
  }

  /** Leaves a payment to the bank, which takes its time. */
  submit(id: string, accepted: boolean): void {
    const payment = this.all.find((one) => one.id === id);
    if (!payment || payment.submitted) return;
    payment.submitted = true;
    const { min, max, silent } = this.levers;
    if (!silent) this.house.clock.after(min + Math.random() * (max - min), () => this.decide(id, accepted));
  }

  /** The bank, or a developer, has decided. */
  decide(id: string, accepted: boolean): void {
    const payment = this.all.find((one) => one.id === id);
    if (!payment || payment.decided) return;
    payment.decided = true;
    this.house.clock.after(settling, () => {
      payment.status = accepted ? 'VALID' : 'INVALID';
      if (!accepted) return;
      this.house.clock.after(this.levers.lag, () => {
        payment.effect();
        announce(this.house, payment.user);
      });
    });
  }

  private async begin(call: Call, user: User, course: Course, purpose: Purpose) {
    if (course === 'declined') return { isSuccess: false, redirectUrl: '' };
    this.makeRoom(user, purpose);
    const id = randomUUID();
    const time = this.house.clock.now;
    this.all.unshift({
      id,
      time,
      user,
      course,
      submitted: false,
      decided: false,
      status: 'PENDING',
      ...purpose,
    });
    if (course === 'asks')
      return { isSuccess: true, paymentId: id, redirectUrl: await this.house.bank.pageFor(id, call) };
    if (course !== 'waits') this.submit(id, course !== 'refused');
    return { isSuccess: true, paymentId: id, redirectUrl: '' };
  }

  /**
   * A sale takes one payment of a buyer at a time, so that a request sent twice is paid once. One that the buyer has
   * left at the bank's page gives way.
   */
  private makeRoom(user: User, { kind, saleId }: Purpose): void {
    if (kind === 'card' || !this.levers.oneByOne) return;
    for (const other of this.all) {
      if (other.user !== user || other.saleId !== saleId || other.status !== 'PENDING') continue;
      if (other.course !== 'asks' || other.submitted || other.decided)
        throw new Refusal(400, 'getOperationNotAllowed');
      Object.assign(other, { decided: true, status: 'INVALID' });
    }
  }

  /** The card entered on the hosted page, by the id that the page gave out. */
  private hosted(user: User, id: unknown): { course: Course; store: () => void } {
    const course = String(id).split('.')[1] as Course | undefined;
    if (!course || this.usedCards.has(id)) throw new Refusal(400, 'getOperationNotAllowed');
    this.usedCards.add(id);
    const days = course === 'expires' ? month : 24 * month;
    const number = this.house.nextId();
    const card: Card = {
      id: number,
      alias: `card-${number}`,
      date: new Date((this.house.clock.seconds + days) * 1000).toISOString(),
      description: `VISA •••• ${String(number).slice(-4)}`,
    };
    return { course, store: () => void user.cards.push(card) };
  }

  private pay(call: Call, user: User, kind: 'deposit' | 'raise', effect: (euros: number) => void) {
    const { token, cvv, hostedTokenizationId, amount, saleId } = call.body;
    const euros = amount / 100;
    const purpose = { kind, saleId, euros, effect: () => effect(euros) };
    if (hostedTokenizationId)
      return this.begin(call, user, this.hosted(user, hostedTokenizationId).course, purpose);
    if (!user.cards.some(({ alias }) => alias === token)) throw new Refusal(400, 'missingOgoneError');
    return this.begin(call, user, codes[cvv] ?? 'pays', purpose);
  }

  private registrationFor({ body }: Call, user: User) {
    const sale = this.house.sales.get(body.saleId);
    if (!body.pspid || body.pspid !== sale.auctioneer.pspid) throw new Refusal(400, 'wrongPspidError');
    const registration = user.registrations.get(sale.id);
    if (!registration) throw new Refusal(400, 'missingRegistrationError');
    if (sale.admission.refuses) throw new Refusal(400, 'deniedRegistrationError');
    return registration;
  }

  get service(): Service {
    const mine = this.house.session.forMember;
    const raise = (user: User, sale: Sale, euros: number) => {
      const registration = user.registrations.get(sale.id)!;
      // Who bids without a limit goes on so.
      if (registration.limit !== undefined) registration.limit += limitFor(euros, sale);
    };
    return {
      'GET /mobile-template': () => cardPage,
      'GET /app-card.html': ({ request }) => cardFrame(request.headers.referer),
      'GET /tokenize': mine((_, { query, request }) => {
        const merchants = [merchantId, ...this.house.sales.all.map(({ auctioneer }) => auctioneer.pspid)];
        if (!merchants.includes(query.get('pspid') ?? '')) throw new Refusal(400, 'wrongPspidError');
        const id = randomUUID();
        return {
          hostedTokenizationId: id,
          hostedTokenizationUrl: `http://${request.headers.host}/payment/hosted/${id}`,
        };
      }),
      'POST /alias': mine((user, call) => {
        const { course, store } = this.hosted(user, call.body.hostedTokenizationId);
        return this.begin(call, user, course, { kind: 'card', effect: store });
      }),
      'POST /deposit': mine((user, call) => {
        const registration = this.registrationFor(call, user);
        const { deposit } = registrationRecord(user, registration, this.house.clock.seconds);
        if (!deposit || call.body.amount !== deposit * 100) throw new Refusal(400, 'wrongDepositAmountError');
        return this.pay(call, user, 'deposit', (euros) => {
          registration.depositPaid = true;
          registration.limit ??= 0;
          raise(user, registration.sale, euros);
          review(this.house, user, registration);
        });
      }),
      'POST /coverage': mine((user, call) => {
        const { sale } = this.registrationFor(call, user);
        if (!(call.body.amount > 0)) throw new Refusal(400, 'missingCoverageError');
        return this.pay(call, user, 'raise', (euros) => raise(user, sale, euros));
      }),
      'GET /status': mine((user, { query }) => {
        const payment = this.all.find(({ id }) => id === query.get('paymentId'));
        if (payment?.user !== user) throw new Refusal(404, 'getOperationNotAllowed');
        return { status: payment.status };
      }),
    };
  }
}
