import { PaymentStatusStatusEnum } from '#backend/api_payment/payment';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { userDetailsProvider } from '#backend/session';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Access } from '#state/provider';
import { RegistrationExtension, registrationsProvider } from '#stores/bidding/registrations';
import { platformProvider } from './ingenico-service';
import { keptPayments, type Payment, type Purpose } from './kept-payment';

export type PaymentConfirmation = 'success' | 'failed';

/** Loading until the house has said yes or no. */
export type PaymentState = 'loading' | PaymentConfirmation;

/** What the house has now of what is paid for: it is more once a payment has taken effect. */
export async function readStanding(ref: Access, { kind, saleId }: Purpose): Promise<number> {
  ref.invalidate(userDetailsProvider);
  if (kind === 'card') return (await ref.read(userDetailsProvider.future))?.creditCards?.length ?? 0;
  ref.invalidate(registrationsProvider);
  const registrations = await ref.read(registrationsProvider.future);
  const registration = registrations.find((one) => one.saleId === saleId);
  if (kind === 'raise') return registration?.remainingLimit ?? 0;
  return registration && !RegistrationExtension.isDepositRequired(registration) ? 1 : 0;
}

/** The same before a payment: an answer long under way can be older than what another device has paid meanwhile. */
export async function readLatestStanding(ref: Access, purpose: Purpose): Promise<number> {
  const askedAt = Date.now();
  const standing = await readStanding(ref, purpose);
  return Date.now() - askedAt > pollEvery ? readStanding(ref, purpose) : standing;
}

async function readStatus(ref: Access, paymentId: string): Promise<PaymentState> {
  const api = await ref.read(authenticatedApisProvider).paymentApi;
  const { status } = (await api.statusGet({ paymentId, platform: ref.read(platformProvider) })).data;
  if (status === PaymentStatusStatusEnum.PENDING) return 'loading';
  return status === PaymentStatusStatusEnum.VALID ? 'success' : 'failed';
}

/** A house that counts cents names now and then a euro more. */
export const isJust = (limit: number, told: number) => told === limit || told === limit + 1;

/** The house can't be asked about a payment whose answer was lost: only its effect tells, and only that it is paid. */
async function readEffect(ref: Access, { purchase, due }: Asked): Promise<PaymentState> {
  const standing = await readStanding(ref, purchase);
  if (purchase.kind !== 'raise') return standing >= due ? 'success' : 'loading';
  // Bids move a limit too: anything but what was bought may be theirs.
  return isJust(due, standing) ? 'success' : 'loading';
}

/** In milliseconds. */
export const pollEvery = 3000;

/** The longer something takes, the more rarely one asks about it. */
export const pauseAfter = (since: number) => Math.max(pollEvery, (Date.now() - since) / 10);

/** Asks what has become of a payment until that is certain. */
class PaymentStateNotifier extends BaseNotifier<PaymentState> {
  private since = Date.now();
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly read: () => Promise<PaymentState>) {
    super('loading');
    this.wait();
  }

  /** For somebody who has come to look: asks at once, and then often again. */
  async ask(): Promise<void> {
    if (this.state !== 'loading') return;
    this.since = Date.now();
    await this.fetchPayment();
  }

  override dispose() {
    clearTimeout(this.timer);
    super.dispose();
  }

  private wait() {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.fetchPayment(), pauseAfter(this.since));
  }

  private async fetchPayment() {
    // A question that is never answered holds up no other.
    this.wait();
    // What can't be read says nothing about the payment.
    const state = await this.read().catch(() => 'loading' as const);
    if (state === 'loading' || this.state !== 'loading') return;
    clearTimeout(this.timer);
    this.state = state;
  }
}

type Asked = Pick<Payment, 'paymentId' | 'purchase' | 'due' | 'user' | 'begunAt'>;

const paymentStateNotifierProvider = notifierFamily((ref, payment: Asked) => {
  const { user, begunAt } = payment;
  let { paymentId } = payment;
  return new PaymentStateNotifier(async () => {
    if (payment.paymentId === undefined) {
      // Another tab may have sent it, and have heard since by what name the house knows it.
      const kept = (await keptPayments.of(user)).find((one) => one.begunAt === begunAt);
      paymentId = kept?.paymentId ?? paymentId;
    }
    return paymentId === undefined ? readEffect(ref, payment) : readStatus(ref, paymentId);
  });
});

export const paymentStateOf = ({ paymentId, purchase, due, user, begunAt }: Payment) =>
  paymentStateNotifierProvider({ paymentId, purchase, due, user, begunAt });
