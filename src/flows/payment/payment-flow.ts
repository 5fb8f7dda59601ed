import { authUserIdProvider, forgottenWithUser, userDetailsProvider } from '#backend/session';
import { sProvider } from '#l10n/s';
import { navigatorProvider } from '#navigation/react';
import { secureAddress } from '#platform/address';
import { HttpFailure, isRefusal } from '#platform/http';
import { dataOf } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import {
  getSaleRegistrationProvider,
  RegistrationExtension,
  registrationsProvider,
} from '#stores/bidding/registrations';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import {
  type Begun,
  bankProvider,
  type CardReference,
  ingenicoPspidProvider,
  paymentService,
} from './ingenico-service';
import { keptPayment, type Payment, type Purchase } from './kept-payment';
import { showPollingDialog } from './polling-dialog';
import { raised } from './raised-limit';

/**
 * `unknown`: an answer was lost, or nobody confirms the payment. `paid`: the house has yet to show it. In both the
 * buyer can't pay again.
 */
export type PaymentProgress = 'ready' | 'sending' | 'unknown' | 'paid';

/** It was paid. */
export interface Paid {
  /** What the house has now, after a raise the new limit. Absent while it has yet to show the payment. */
  readonly standing?: number;
}

/** In milliseconds. */
const [lookEvery, lookFor, interrupted] = [3000, 30_000, 120_000];

/** The house turns a second request away while the first is under way, or once it has done what was asked. */
const repeated = ['getOperationNotAllowed', 'wrongDepositAmountError'];

function mayHaveBeenTaken(error: unknown): boolean {
  if (!(error instanceof HttpFailure)) return false;
  const body = error.response?.data as { error?: string } | undefined;
  return !isRefusal(error) || repeated.includes(body?.error ?? '');
}

type Outcome = Promise<Paid | undefined>;

/** One payment for one purpose at a time, from the tap to the moment when the house shows what it brought about. */
export class PaymentNotifier extends BaseNotifier<PaymentProgress> {
  private running: Outcome | undefined;

  constructor(private readonly ref: Ref) {
    super('ready');
  }

  /** Gives nothing when it was not paid, and can be tried again. */
  pay(purchase: Purchase, card: CardReference): Outcome {
    return this.alone(async () => {
      const before = await this.standing(purchase);
      // Another device was faster.
      if (purchase.kind === 'deposit' && before > 0) return { standing: before };
      const send = await this.prepare(purchase);
      const user = this.ref.read(authUserIdProvider);
      const place = this.ref.read(navigatorProvider).url;
      const due = before + this.gainOf(purchase);
      const payment: Payment = { purchase, due, user, place, begunAt: Date.now() };
      await keptPayment.write(payment);
      let begun: Begun;
      try {
        begun = await send(card);
      } catch (error) {
        if (mayHaveBeenTaken(error)) return this.look(payment, 'unknown');
        await keptPayment.forget();
        throw error;
      }
      const { paymentId, redirectUrl } = begun;
      if (redirectUrl !== undefined) return this.leave({ ...payment, paymentId }, redirectUrl);
      await keptPayment.write({ ...payment, paymentId });
      return this.outcome({ ...payment, paymentId });
    });
  }

  /** Goes on with a payment that the buyer has answered for at the bank. */
  confirm(payment: Payment): Outcome {
    return this.alone(() => this.outcome(payment));
  }

  /** The outcome of a payment that is under way, or that a reload has interrupted. */
  async resume({ kind, saleId }: Purchase): Outcome {
    if (this.running) return this.running;
    const payment = await keptPayment.read(this.ref.read(authUserIdProvider));
    if (!payment || payment.isAtBank || payment.begunAt < Date.now() - interrupted) return undefined;
    const { purchase } = payment;
    return purchase.kind === kind && purchase.saleId === saleId ? this.confirm(payment) : undefined;
  }

  private async alone(work: () => Outcome): Outcome {
    if (this.state !== 'ready') return undefined;
    this.state = 'sending';
    const outcome = work();
    // Who has sent it hears of its failure.
    this.running = outcome.catch(() => undefined);
    try {
      return await outcome;
    } finally {
      this.running = undefined;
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

  private async outcome(payment: Payment): Outcome {
    const confirmation = payment.paymentId && (await showPollingDialog(this.ref, payment.paymentId));
    if (confirmation !== 'failed') return this.look(payment, confirmation === 'success' ? 'paid' : 'unknown');
    await keptPayment.forget();
    return undefined;
  }

  /** Reads what the house has until it shows the payment, for half a minute at least. */
  private async look({ purchase, due }: Payment, progress: 'paid' | 'unknown'): Outcome {
    this.state = progress;
    const end = Date.now() + lookFor;
    let now: number | undefined;
    while (this.mounted) {
      now = await this.standing(purchase).catch(() => undefined);
      if (now !== undefined && (now >= due || Date.now() >= end)) break;
      await new Promise((next) => setTimeout(next, lookEvery));
    }
    // The user has signed out.
    if (!this.mounted) return undefined;
    await keptPayment.forget();
    if (now !== undefined && now >= due) return { standing: now };
    if (progress === 'paid') return {};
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

  /** By how much that rises at least. Bids that come and go move a limit too: half of what is bought tells enough. */
  private gainOf(purchase: Purchase): number {
    if (purchase.kind !== 'raise') return 1;
    const registration = dataOf(this.ref.read(getSaleRegistrationProvider(purchase.saleId)));
    return raised(0, purchase.amount, registration?.coverage ?? 100).next / 2;
  }

  /** Who turns back at the bank may have paid there all the same. In place of the app they began anew. */
  private async leave(payment: Payment, redirectUrl: string): Outcome {
    const address = secureAddress(redirectUrl);
    if (!address) throw new Error('The page of the bank has no safe address');
    const way = this.ref.read(bankProvider);
    await keptPayment.write({ ...payment, isAtBank: way.replacesApp });
    const back = await way.follow(address.href, this.ref.read(sProvider).close);
    if (way.replacesApp) return undefined;
    if (!back) return this.look(payment, 'unknown');
    return this.outcome({ ...payment, paymentId: back.searchParams.get('paymentId') ?? payment.paymentId });
  }
}

const paymentProvider = notifierFamily(
  (ref, _purpose: { kind: Purchase['kind']; saleId: number | undefined }) => {
    forgottenWithUser(ref);
    return new PaymentNotifier(ref);
  },
  { keepAlive: true },
);

export const paymentFor = ({ kind, saleId }: Purchase) => paymentProvider({ kind, saleId });
