import { randomUUID } from 'node:crypto';
import { limitFor, registrationRecord } from '../auctions/registrations';
import type { House } from '../house';
import { type Call, Refusal, type Service } from '../wire/answers';
import { cardPage } from '../wire/pages';
import type { Card, User } from '../world/people';
import type { Sale } from '../world/sales';

/** How a payment goes: at once, over the bank's own page, to nowhere, or only when somebody lets it. */
type Course = 'pays' | 'asks' | 'refused' | 'expires' | 'waits';

interface Payment {
  id: string;
  user: User;
  course: Course;
  /** The bank's page has been answered; other payments need no answer. */
  confirmed: boolean;
  refused: boolean;
  polls: number;
  done: boolean;
  /** What the payment brings about. */
  effect: () => void;
}

const pollsBeforeAnswer = 2;
const month = 30 * 86_400;

/** The stored cards' security codes that mean trouble. */
const codes: Record<string, Course> = { 300: 'asks', 400: 'refused', 500: 'waits' };

/** The payment service: cards, deposits and what raises a limit. */
export class Payments {
  private readonly all = new Map<string, Payment>();

  constructor(private readonly house: House) {}

  /** The bank, or a developer, has decided. */
  settle(id: string, accepted: boolean): void {
    const payment = this.all.get(id);
    if (payment) Object.assign(payment, { confirmed: accepted, refused: !accepted });
  }

  /** What only a developer can release. */
  waiting() {
    return [...this.all.values()]
      .filter(({ course, confirmed, refused }) => course === 'waits' && !confirmed && !refused)
      .map(({ id, user }) => ({ id, user: user.email }));
  }

  private async begin(call: Call, user: User, course: Course, effect: () => void) {
    const id = randomUUID();
    const confirmed = course === 'pays' || course === 'expires';
    const refused = course === 'refused';
    this.all.set(id, { id, user, course, confirmed, refused, polls: 0, done: false, effect });
    const redirectUrl = course === 'asks' ? await this.house.bank.pageFor(id, call) : undefined;
    return { isSuccess: true, paymentId: id, redirectUrl };
  }

  /** The card entered on the hosted page, by the id that the page gave out. */
  private hosted(user: User, id: unknown): { course: Course; store: () => void } {
    const course = String(id).split('.')[1] as Course | undefined;
    if (!course) throw new Refusal(400, 'getOperationNotAllowed');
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

  private pay(call: Call, user: User, effect: (euros: number) => void) {
    const { token, cvv, hostedTokenizationId, amount } = call.body;
    if (hostedTokenizationId) {
      const { course } = this.hosted(user, hostedTokenizationId);
      return this.begin(call, user, course, () => effect(amount / 100));
    }
    if (!user.cards.some(({ alias }) => alias === token)) throw new Refusal(400, 'missingOgoneError');
    return this.begin(call, user, codes[cvv] ?? 'pays', () => effect(amount / 100));
  }

  private registrationFor({ body }: Call, user: User) {
    const sale = this.house.sale(body.saleId);
    if (!body.pspid || body.pspid !== sale.auctioneer.pspid) throw new Refusal(400, 'wrongPspidError');
    const registration = user.registrations.get(sale.id);
    if (!registration) throw new Refusal(400, 'missingRegistrationError');
    if (sale.admission.refuses) throw new Refusal(400, 'deniedRegistrationError');
    return registration;
  }

  get service(): Service {
    const mine = this.house.forMember;
    const raise = (user: User, sale: Sale, euros: number) => {
      const registration = user.registrations.get(sale.id)!;
      // Who bids without a limit goes on so.
      if (registration.limit !== undefined) registration.limit += limitFor(euros);
    };
    return {
      'GET /mobile-template': () => cardPage,
      'GET /tokenize': mine((_, { query, request }) => {
        if (!query.get('pspid')) throw new Refusal(400, 'wrongPspidError');
        const id = randomUUID();
        return {
          hostedTokenizationId: id,
          hostedTokenizationUrl: `http://${request.headers.host}/payment/hosted/${id}`,
        };
      }),
      'POST /alias': mine((user, call) => {
        const { course, store } = this.hosted(user, call.body.hostedTokenizationId);
        return this.begin(call, user, course, store);
      }),
      'POST /deposit': mine((user, call) => {
        const registration = this.registrationFor(call, user);
        const { deposit } = registrationRecord(user, registration, this.house.clock.seconds);
        if (!deposit || call.body.amount !== deposit * 100) throw new Refusal(400, 'wrongDepositAmountError');
        return this.pay(call, user, (euros) => {
          registration.depositPaid = true;
          registration.limit ??= 0;
          raise(user, registration.sale, euros);
        });
      }),
      'POST /coverage': mine((user, call) => {
        const { sale } = this.registrationFor(call, user);
        if (!(call.body.amount > 0)) throw new Refusal(400, 'missingCoverageError');
        return this.pay(call, user, (euros) => raise(user, sale, euros));
      }),
      'GET /status': mine((user, { query }) => {
        const payment = this.all.get(query.get('paymentId') ?? '');
        if (payment?.user !== user) throw new Refusal(404, 'getOperationNotAllowed');
        if (payment.polls++ < pollsBeforeAnswer || !(payment.confirmed || payment.refused))
          return { status: 'PENDING' };
        if (payment.refused) return { status: 'INVALID' };
        if (!payment.done) payment.effect();
        payment.done = true;
        return { status: 'VALID' };
      }),
    };
  }
}
