import { authUserIdProvider } from '#backend/session';
import { sProvider } from '#l10n/s';
import { navigatorProvider } from '#navigation/react';
import { secureAddress } from '#platform/address';
import { HttpFailure, isRefusal } from '#platform/http';
import { inTurn } from '#platform/in-turn';
import { at, timeSince, wait } from '#platform/timer';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { readAnew, readUntil } from '#state/read-until';
import {
  getSaleRegistrationProvider,
  RegistrationExtension,
  registrationsProvider,
} from '#stores/bidding/registrations';
import { remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { equals } from '#values/equality';
import {
  type Begun,
  bankProvider,
  type CardReference,
  isDeclined,
  merchantFor,
  paymentService,
} from './ingenico-service';
import {
  isFor,
  keptFor,
  keptPayments,
  type Payment,
  type Purchase,
  type Purpose,
  purposeOf,
} from './kept-payment';
import { isDepositPaid, noteDeposit } from './paid-deposits';
import {
  isJust,
  type PaymentConfirmation,
  pauseAfter,
  paymentStateOf,
  pollEvery,
  readLatestStanding,
  readStanding,
} from './payment-state';
import { showPollingDialog } from './polling-dialog';
import { raised } from './raised-limit';

/**
 * `unknown`: the house has said neither yes nor no. `overdue`: nor does it seem to, and who would rather risk to pay
 * twice may try again. `paid`: the house has yet to show it.
 */
export type PaymentProgress = 'ready' | 'sending' | 'unknown' | 'overdue' | 'paid';

export interface Paid {
  readonly kind: 'paid';
  /** What the house has now, after a raise the new limit. Absent while it has yet to show the payment. */
  readonly standing?: number;
}

/**
 * What came of a payment. `failed`: nothing was charged. `outdated`: it was never sent, because the limit was no longer
 * what the buyer had seen.
 */
export type PaymentOutcome = Paid | { readonly kind: 'failed' | 'outdated' };

export type Payer = (outcome: PaymentOutcome) => void;

/** What the buyer knew at the tap: the open payments, by the time of their begin, and the limit. */
interface Seen {
  readonly payments: readonly number[];
  readonly limit: number;
}

/** A payment before it is written down. */
type Draft = Pick<Payment, 'purchase' | 'before' | 'due'>;

/** In milliseconds. */
export const patience = 30_000;

/** The house turns a second request away while the first is under way. */
const repeated = 'getOperationNotAllowed';

const isOverdue = ({ begunAt }: Payment) => timeSince(begunAt) >= patience;

function isRepeated(error: unknown): boolean {
  const body = error instanceof HttpFailure && (error.response?.data as { error?: string } | undefined);
  return Boolean(body && body.error === repeated);
}

/**
 * The payments for one purpose, from the tap to the moment when the house shows what they brought about. One is open
 * until the house has said yes or no, and only a no is a failure.
 */
export class PaymentNotifier extends BaseNotifier<PaymentProgress> {
  /** By the time of their begin. There are several when the buyer didn't want to wait. */
  private readonly open = new Map<number, { payment: Payment; stop: () => void }>();
  /** The buyer waits for an answer, or is at the bank. */
  private isBusy = false;
  private isPaid = false;
  private isImpatient = false;
  private payers: readonly { tell: Payer; isGone: boolean }[] = [];
  private hideFailure = () => {};

  constructor(
    private readonly ref: Ref,
    private readonly purpose: Purpose,
  ) {
    super('ready');
  }

  /** For whoever offers to pay. The one who came last hears of the outcome, even after leaving. */
  attend(tell: Payer): () => void {
    const payer = { tell, isGone: false };
    this.payers = [...this.present, payer];
    void this.resume();
    return () => {
      payer.isGone = true;
      if (this.present.length === 0) this.isImpatient = false;
      this.update();
    };
  }

  async pay(purchase: Purchase, card: CardReference): Promise<void> {
    if (this.state !== 'ready') return;
    this.hideFailure();
    const seen = { payments: [...this.open.keys()], limit: this.limitFor(purchase) };
    await this.occupy(async () => {
      // By the time this one is sent, another tab may have seen its own through.
      await this.recall();
      await Promise.race([this.ask(), wait(pollEvery)]);
      if (this.hasPaid()) return;
      const before = await readLatestStanding(this.ref, purchase);
      // Another device was faster.
      if (purchase.kind === 'deposit' && before > 0) return this.tell({ kind: 'paid', standing: before });
      const send = await this.prepare(purchase);
      const due = before + (await this.gainOf(purchase));
      // Another tab that has waited for the same answers sees this one, or is seen.
      const payment = await inTurn('payments', () => this.writeDown({ purchase, before, due }, seen));
      if (payment) await this.begin(payment, send(card));
    });
  }

  /** Goes on with a payment that the buyer has answered for at the bank. */
  async confirm(payment: Payment): Promise<void> {
    if (!this.isBusy) await this.occupy(() => this.waitFor({ ...payment, isAtBank: false }));
  }

  /** The buyer would rather risk to pay twice than wait. */
  tryAgain() {
    this.isImpatient = true;
    this.update();
  }

  /** It stays until it is read, but not beside the word that the next payment is under way. */
  tellFailure(text: 'paymentConfirmationInvalid' | 'paymentNotReceived' | 'queryErrorUnknown') {
    this.hideFailure = NotificationSnackBar.showAsToast((s) => s[text], 'error', { isOutcome: true });
  }

  override dispose() {
    for (const { stop } of this.open.values()) stop();
    super.dispose();
  }

  private get present() {
    return this.payers.filter(({ isGone }) => !isGone);
  }

  private tell(outcome: PaymentOutcome) {
    const payer = this.present.at(-1) ?? this.payers.at(-1);
    payer?.tell(outcome);
  }

  private update() {
    const newest = this.open.get(Math.max(...this.open.keys()))?.payment;
    if (this.isBusy) this.state = 'sending';
    else if (this.isPaid) this.state = 'paid';
    else if (!newest || this.isImpatient) this.state = 'ready';
    else this.state = newest.isAtBank || isOverdue(newest) ? 'overdue' : 'unknown';
  }

  private async occupy(work: () => Promise<void>): Promise<void> {
    this.isBusy = true;
    this.update();
    try {
      await work();
    } finally {
      this.isBusy = false;
      this.settle();
    }
  }

  /** Takes up what a reload has interrupted, and what another tab has begun. */
  private async recall(): Promise<void> {
    const kept = await keptPayments.of(this.ref.read(authUserIdProvider));
    for (const payment of kept) if (isFor(this.purpose, payment)) this.take(payment);
  }

  private async resume(): Promise<void> {
    if (this.isBusy) return;
    await this.recall();
    this.settle();
    await this.ask();
  }

  private async ask(): Promise<void> {
    const { ref } = this;
    await Promise.all(
      [...this.open.values()].map(({ payment }) => ref.read(paymentStateOf(payment).notifier).ask()),
    );
  }

  private openAs(state: PaymentConfirmation): Payment[] {
    const payments = [...this.open.values()].map(({ payment }) => payment);
    return payments.filter((payment) => this.ref.read(paymentStateOf(payment)) === state);
  }

  private hasPaid(): boolean {
    return this.openAs('success').length > 0;
  }

  /** From now on the house is asked what has become of it. */
  private take(payment: Payment) {
    if (!this.mounted) return;
    const { begunAt } = payment;
    const known = this.open.get(begunAt);
    if (equals(known?.payment, payment)) return;
    const stops = [
      this.ref.listen(paymentStateOf(payment), () => this.settle()),
      at(begunAt + patience, () => this.update()),
      at(begunAt + keptFor[payment.purchase.kind], () => {
        this.drop(payment);
        this.update();
      }),
    ];
    known?.stop();
    this.open.set(begunAt, { payment, stop: () => stops.forEach((stop) => void stop()) });
    if (!known) this.isImpatient = false;
  }

  private async keep(payment: Payment): Promise<void> {
    await keptPayments.write(payment);
    this.take(payment);
  }

  private drop(payment: Payment) {
    this.open.get(payment.begunAt)?.stop();
    this.open.delete(payment.begunAt);
    void keptPayments.forget(payment);
  }

  /** Draws the conclusions from what the house has said, once the buyer is free to hear them. */
  private settle() {
    if (!this.mounted || this.isBusy || this.isPaid) return;
    const [paid] = this.openAs('success');
    if (paid) {
      void this.finish(paid);
      return;
    }
    this.giveUp(this.openAs('failed'));
  }

  private giveUp(failed: readonly Payment[]) {
    for (const payment of failed) this.drop(payment);
    this.update();
    if (failed.length === 0 || this.open.size > 0 || this.isBusy) return;
    this.tellFailure('paymentNotReceived');
    this.tell({ kind: 'failed' });
  }

  private async finish(payment: Payment): Promise<void> {
    const { purchase } = payment;
    this.isPaid = true;
    this.update();
    const shown = this.readShown(payment);
    let standing: number | undefined;
    // The house can take days to stop asking for a deposit.
    if (purchase.kind === 'deposit') await noteDeposit(this.ref, purchase);
    else standing = await shown;
    if (purchase.kind === 'card') await this.readTaken(purchase).catch(() => {});
    // The user has signed out.
    if (!this.mounted) return;
    for (const { payment } of this.open.values()) this.drop(payment);
    this.isPaid = false;
    this.update();
    this.tell({ kind: 'paid', standing });
  }

  /** Waits until the house shows what was paid, for half a minute at least. */
  private async readShown({ purchase, before, due }: Payment): Promise<number | undefined> {
    const since = Date.now();
    while (this.mounted) {
      const now = await readStanding(this.ref, purchase).catch(() => undefined);
      // Bids move a limit too: half of what was bought tells enough.
      if (now !== undefined && now >= (before + due) / 2) return now;
      if (Date.now() >= since + patience) break;
      await wait(pauseAfter(since));
    }
    return undefined;
  }

  /** Whether a sale takes a card is told by the registration, which can know of it later than the user's record. */
  private async readTaken({ saleId }: Purchase): Promise<void> {
    await readUntil(
      () => readAnew(this.ref, registrationsProvider),
      (all) => {
        const registration = all.find((one) => one.saleId === saleId);
        return !registration || !RegistrationExtension.lacksCard(registration);
      },
    );
  }

  private async prepare(purchase: Purchase): Promise<(card: CardReference) => Promise<Begun>> {
    const service = await paymentService(this.ref);
    if (purchase.kind === 'card') return (card) => service.registerCard(card);
    const { kind, amount, saleId } = purchase;
    const pspid = await merchantFor(this.ref, saleId);
    if (pspid === undefined) throw new Error('Should not try to pay for a null pspid');
    const charge = { amount, pspid, saleId };
    return (card) =>
      kind === 'deposit'
        ? service.postDepositWithToken({ ...charge, ...card })
        : service.postCoverageWithToken({ ...charge, ...card });
  }

  /** Unless there is something that the buyer has to hear first. */
  private async writeDown(draft: Draft, seen: Seen): Promise<Payment | undefined> {
    await this.recall();
    // Meanwhile the user may have signed out, or an earlier one gone through.
    if (!this.mounted || this.hasPaid()) return undefined;
    // One from before a reload, or from another tab.
    if ([...this.open.keys()].some((begunAt) => !seen.payments.includes(begunAt))) return undefined;
    if (this.isBoughtElsewhere(draft, seen)) {
      this.tell({ kind: 'outdated' });
      return undefined;
    }
    const { purchase } = draft;
    // The house goes on asking for what another tab has seen through.
    if (purchase.kind === 'deposit' && (await isDepositPaid(this.ref, purchase))) {
      this.tell({ kind: 'paid' });
      return undefined;
    }
    const user = this.ref.read(authUserIdProvider);
    const place = this.ref.read(navigatorProvider).url;
    const payment = { ...draft, user, place, begunAt: Date.now() };
    await keptPayments.write(payment);
    return payment;
  }

  /** A limit has risen by as much since the buyer saw it. Bids can do that too, so nobody can call the raise paid. */
  private isBoughtElsewhere({ purchase, before, due }: Draft, { limit }: Seen): boolean {
    if (purchase.kind !== 'raise') return false;
    const now = [before, this.limitFor(purchase)];
    return [limit, purchase.limit ?? limit].some((seen) =>
      now.some((one) => isJust(seen + due - before, one)),
    );
  }

  private async begin(payment: Payment, answer: Promise<Begun>): Promise<void> {
    let begun: Begun | undefined;
    try {
      begun = await Promise.race([answer, wait(patience)]);
    } catch (error) {
      // An earlier one that is still open is the one in the way. What fails otherwise was never sent.
      const mayBeTaken =
        error instanceof HttpFailure && (!isRefusal(error) || (isRepeated(error) && this.open.size === 0));
      if (mayBeTaken) return this.take(payment);
      this.isImpatient = false;
      await keptPayments.forget(payment);
      if (payment.purchase.kind === 'deposit') {
        // The auctioneer has changed it, or another device was faster.
        const standing = await readStanding(this.ref, payment.purchase).catch(() => 0);
        if (standing > 0) return this.tell({ kind: 'paid', standing });
      }
      throw error;
    }
    if (!begun) {
      this.take(payment);
      void this.hearLate(payment, answer);
      return;
    }
    const { paymentId, redirectUrl } = begun;
    if (redirectUrl === undefined) await this.waitFor({ ...payment, paymentId });
    else await this.leave({ ...payment, paymentId, isAtBank: true }, redirectUrl);
  }

  /** The buyer doesn't wait for this answer any more. It still tells by what the house knows the payment. */
  private async hearLate(payment: Payment, answer: Promise<Begun>): Promise<void> {
    const isOpen = () => this.mounted && this.open.has(payment.begunAt);
    try {
      const { paymentId, redirectUrl } = await answer;
      if (!isOpen()) return;
      await this.keep({ ...payment, paymentId, isAtBank: redirectUrl !== undefined });
      this.settle();
    } catch (error) {
      if (isOpen() && isDeclined(error) && !isRepeated(error)) this.giveUp([payment]);
    }
  }

  /** What the buyer sees of a limit. */
  private limitFor({ saleId }: Purchase): number {
    return (saleId !== undefined && this.ref.read(remainingLimitProvider(saleId))) || 0;
  }

  /** By how much what the house has rises with it. */
  private async gainOf(purchase: Purchase): Promise<number> {
    if (purchase.kind !== 'raise') return 1;
    const registration = await this.ref.read(getSaleRegistrationProvider(purchase.saleId).future);
    return raised(0, purchase.amount, registration?.coverage ?? 100).next;
  }

  /** Who turns back at the bank may have paid there all the same. In place of the app they begin anew. */
  private async leave(payment: Payment, redirectUrl: string): Promise<void> {
    await this.keep(payment);
    // Who has signed out meanwhile stays in the app.
    if (!this.mounted) return;
    const address = secureAddress(redirectUrl);
    if (!address) throw new Error('The page of the bank has no safe address');
    const { ref } = this;
    const onDecided = (listener: () => void) => ref.listen(paymentStateOf(payment), listener);
    const back = await ref.read(bankProvider).follow(address.href, ref.read(sProvider).close, onDecided);
    const paymentId = back?.searchParams.get('paymentId') || payment.paymentId;
    if (back) await this.waitFor({ ...payment, paymentId, isAtBank: false });
  }

  private async waitFor(payment: Payment): Promise<void> {
    await this.keep(payment);
    if (payment.paymentId === undefined || !this.mounted) return;
    const confirmation = await showPollingDialog(this.ref, payment);
    if (confirmation !== 'failed') return;
    // The buyer has just heard it, and needs no further word on an earlier one.
    for (const failed of this.openAs('failed')) this.drop(failed);
    if (this.open.size === 0) this.tell({ kind: 'failed' });
  }
}

const paymentProvider = notifierFamily(
  (ref, purpose: Purpose) => {
    const notifier = new PaymentNotifier(ref, purpose);
    ref.listen(authUserIdProvider, (_, former) => {
      if (former === undefined) return;
      // Nobody may be looking, and then it isn't built anew at once.
      notifier.dispose();
      ref.invalidateSelf();
    });
    return notifier;
  },
  { keepAlive: true },
);

export const paymentFor = (purpose: Purpose) => paymentProvider(purposeOf(purpose));
