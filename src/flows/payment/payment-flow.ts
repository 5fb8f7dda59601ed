import { forgottenWithUser, userDetailsProvider } from '#backend/session';
import { navigatorProvider } from '#navigation/react';
import { secureAddress } from '#platform/address';
import { HttpFailure, isRefusal } from '#platform/http';
import { ValueStore } from '#platform/storage';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { RegistrationExtension, registrationsProvider } from '#stores/bidding/registrations';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { type Begun, type CardReference, ingenicoPspidProvider, paymentService } from './ingenico-service';
import { showPollingDialog } from './polling-dialog';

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

interface Payment {
  readonly purchase: Purchase;
  /** How things stood before it, see `standing`. */
  readonly before: number;
  readonly paymentId?: string;
}

/** What the bank's page leaves behind: with it the app goes on where the buyer was. */
export interface LeftPayment extends Payment {
  readonly place: string;
}

const left = new ValueStore('payments');

export const leftPayment = {
  read: async () => (await left.all()).get('last') as LeftPayment | undefined,
  forget: () => left.remove('last'),
};

/**
 * `unknown`: an answer was lost, or nobody confirms the payment. `paid`: the house has yet to show it. In both the
 * buyer can't pay again.
 */
export type PaymentProgress = 'ready' | 'sending' | 'unknown' | 'paid';

/** In milliseconds. */
const [lookEvery, lookFor] = [3000, 30_000];

/** The house turns a second request away while the first is under way, or once it has done what was asked. */
const repeated = ['getOperationNotAllowed', 'wrongDepositAmountError'];

function mayHaveBeenTaken(error: unknown): boolean {
  if (!(error instanceof HttpFailure)) return false;
  const body = error.response?.data as { error?: string } | undefined;
  return !isRefusal(error) || repeated.includes(body?.error ?? '');
}

/** It was paid; the house may yet have to show it. */
export interface Paid {
  readonly isShown: boolean;
}

/** One payment for one purpose at a time, from the tap to the moment when the house shows what it brought about. */
export class PaymentNotifier extends BaseNotifier<PaymentProgress> {
  constructor(private readonly ref: Ref) {
    super('ready');
  }

  /** Gives nothing when it was not paid, and can be tried again. */
  async pay(purchase: Purchase, card: CardReference): Promise<Paid | undefined> {
    return this.alone(async () => {
      const before = await this.standing(purchase);
      // Another device was faster.
      if (purchase.kind === 'deposit' && before > 0) return { isShown: true };
      const send = await this.prepare(purchase);
      let begun: Begun;
      try {
        begun = await send(card);
      } catch (error) {
        if (!mayHaveBeenTaken(error)) throw error;
        return this.look({ purchase, before }, 'unknown');
      }
      const { paymentId, redirectUrl } = begun;
      if (redirectUrl === undefined) return this.outcome({ purchase, before, paymentId });
      await this.leave({ purchase, before, paymentId }, redirectUrl);
      return undefined;
    });
  }

  /** Goes on with a payment that the buyer has answered for at the bank. */
  async confirm(payment: Payment): Promise<Paid | undefined> {
    return this.alone(() => this.outcome(payment));
  }

  private async alone(work: () => Promise<Paid | undefined>): Promise<Paid | undefined> {
    if (this.state !== 'ready') return undefined;
    this.state = 'sending';
    try {
      return await work();
    } finally {
      this.state = 'ready';
    }
  }

  private async prepare(purchase: Purchase): Promise<(card: CardReference) => Promise<Begun>> {
    const service = await paymentService(this.ref);
    if (purchase.kind === 'card') return (card) => service.registerCard(card);
    const { kind, amount, saleId } = purchase;
    const pspid = await this.ref.read(ingenicoPspidProvider(saleId).future);
    if (pspid === undefined) throw new Error('Should not try to pay for a null pspid');
    const charge = { amount, pspid, saleId };
    return (card) =>
      kind === 'deposit'
        ? service.postDepositWithToken({ ...charge, ...card })
        : service.postCoverageWithToken({ ...charge, ...card });
  }

  private async outcome(payment: Payment): Promise<Paid | undefined> {
    const confirmation = payment.paymentId && (await showPollingDialog(this.ref, payment.paymentId));
    if (confirmation === 'failed') return undefined;
    return this.look(payment, confirmation === 'success' ? 'paid' : 'unknown');
  }

  /** Reads what the house has until it shows the payment, for half a minute at least. */
  private async look({ purchase, before }: Payment, progress: 'paid' | 'unknown'): Promise<Paid | undefined> {
    this.state = progress;
    const end = Date.now() + lookFor;
    while (this.mounted) {
      const now = await this.standing(purchase).catch(() => undefined);
      if (now !== undefined && now > before) return { isShown: true };
      if (now !== undefined && Date.now() >= end) break;
      await new Promise((next) => setTimeout(next, lookEvery));
    }
    if (progress === 'paid') return { isShown: false };
    NotificationSnackBar.showAsToast((s) => s.paymentNotReceived, 'error');
    return undefined;
  }

  /** What the house has now: it is more once a payment has taken effect. */
  private async standing({ kind, saleId }: Purchase): Promise<number> {
    const { ref } = this;
    ref.invalidate(registrationsProvider);
    ref.invalidate(userDetailsProvider);
    const [registrations, user] = await Promise.all([
      ref.read(registrationsProvider.future),
      ref.read(userDetailsProvider.future),
    ]);
    if (kind === 'card') return user?.creditCards?.length ?? 0;
    const registration = registrations.find((one) => one.saleId === saleId);
    if (kind === 'raise') return registration?.remainingLimit ?? 0;
    return registration && !RegistrationExtension.isDepositRequired(registration) ? 1 : 0;
  }

  /** The bank's page takes the whole window. Only who comes back by "Back" finds everything as it was. */
  private async leave(payment: Payment, redirectUrl: string) {
    const address = secureAddress(redirectUrl);
    if (!address) throw new Error('The page of the bank has no safe address');
    const place = this.ref.read(navigatorProvider).url;
    await left.set('last', { ...payment, place } satisfies LeftPayment);
    window.location.assign(address.href);
    await new Promise((back) => window.addEventListener('pageshow', back, { once: true }));
  }
}

export const paymentProvider = notifierFamily(
  (ref, _purpose: { kind: Purchase['kind']; saleId: number | undefined }) => {
    forgottenWithUser(ref);
    return new PaymentNotifier(ref);
  },
  { keepAlive: true },
);

export const paymentFor = ({ kind, saleId }: Purchase) => paymentProvider({ kind, saleId });
