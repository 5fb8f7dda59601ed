import { ValueStore } from '#platform/storage';
import { equals } from '#values/equality';

/** What a card is asked for. */
export type Purchase =
  /** Nothing yet: it is stored. */
  | { readonly kind: 'card'; readonly saleId?: number; readonly lotId?: number }
  | {
      readonly kind: 'deposit' | 'raise';
      readonly saleId: number;
      readonly lotId?: number;
      /** In euros. */
      readonly amount: number;
      /** What could still be bid when the buyer chose the amount of a raise. */
      readonly limit?: number;
    };

/** What is paid for, whatever the amount and the lot: payments for the same are seen through together. */
export type Purpose = Pick<Purchase, 'kind' | 'saleId'>;

/** A card belongs to the account, whatever sale has asked for it. */
export const purposeOf = ({ kind, saleId }: Purpose): Purpose =>
  kind === 'card' ? { kind } : { kind, saleId };

/** A payment under way, as it outlives the page. */
export interface Payment {
  readonly purchase: Purchase;
  /** What the house had of it before, and what it has once it is paid. */
  readonly before: number;
  readonly due: number;
  /** Absent until the payment service has answered. */
  readonly paymentId?: string;
  /** The bank's own page has been opened for it, and hasn't led back yet. */
  readonly isAtBank?: boolean;
  readonly user: number | undefined;
  /** Where in the app the buyer was. */
  readonly place: string;
  /** In milliseconds. */
  readonly begunAt: number;
}

export const isFor = (purpose: Purpose, { purchase }: Payment) => equals(purposeOf(purchase), purpose);

const store = new ValueStore('payments');

const nameOf = ({ user, purchase, begunAt }: Payment) =>
  [user, purchase.kind, purchase.saleId, begunAt].join(' ');

const day = 86_400_000;
/** After which nobody waits for an outcome any more, in milliseconds. A house can ask for a deposit again for weeks. */
export const keptFor = { card: day, raise: day, deposit: 30 * day };

/** The payments whose outcome nobody knows yet. A device that can keep nothing does without. */
export const keptPayments = {
  /** The user's own, the newest first. */
  async of(user: number | undefined): Promise<Payment[]> {
    const values = (await store.all().catch(() => undefined)) as Map<string, Payment> | undefined;
    const payments: Payment[] = [];
    for (const [name, payment] of values ?? []) {
      if (!payment) continue;
      const isCurrent =
        payment.begunAt > Date.now() - keptFor[payment.purchase.kind] && name === nameOf(payment);
      if (!isCurrent) void store.remove(name).catch(() => {});
      else if (payment.user === user) payments.push(payment);
    }
    return payments.sort((a, b) => b.begunAt - a.begunAt);
  },
  write: (payment: Payment) => store.set(nameOf(payment), payment).catch(() => {}),
  forget: (payment: Payment) => store.remove(nameOf(payment)).catch(() => {}),
};
