import { ValueStore } from '#platform/storage';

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
    };

/** A payment under way, as it outlives the page. */
export interface Payment {
  readonly purchase: Purchase;
  /** What the house has at least once it is paid. */
  readonly due: number;
  /** Absent until the payment service has answered. */
  readonly paymentId?: string;
  /** The bank's own page has been opened for it. */
  readonly isAtBank?: boolean;
  readonly user: number | undefined;
  /** Where in the app the buyer was. */
  readonly place: string;
  /** In milliseconds. */
  readonly begunAt: number;
}

const store = new ValueStore('payments');

/** The last payment, until its outcome is known. A device that can keep nothing does without. */
export const keptPayment = {
  async read(user: number | undefined): Promise<Payment | undefined> {
    const values = await store.all().catch(() => undefined);
    const payment = values?.get('last') as Payment | undefined;
    if (!payment || payment.user === user) return payment;
    await keptPayment.forget();
    return undefined;
  },
  write: (payment: Payment) => store.set('last', payment).catch(() => {}),
  forget: () => store.remove('last').catch(() => {}),
};
