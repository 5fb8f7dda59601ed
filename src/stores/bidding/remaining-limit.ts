import { authUserIdProvider } from '#backend/session';
import { at } from '#platform/timer';
import { dataOf } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import { family } from '#state/provider';
import { askTwice, lag } from '#state/recent-changes';
import { getSaleRegistrationProvider, registrationsProvider } from './registrations';

/** What the user may still bid in a sale, in euros; nothing while no limit is known. */
export class RemainingLimitValueNotifier extends BaseNotifier<number | undefined> {
  /** How often it has moved since it is known. */
  moves = 0;
  private settledAt = 0;
  private callOff = () => {};

  constructor(
    limit: number | undefined,
    /** Has the house's list read anew. */
    private readonly ask: () => void,
  ) {
    super(limit);
  }

  /** From a socket, or the answer to an order. */
  hear(limit: number) {
    if (limit !== this.state) this.moves++;
    this.settledAt = Date.now() + lag;
    this.callOff();
    this.state = limit;
  }

  /** From the answer to an order, which went out after so many moves. */
  hearAnswer(limit: number | undefined, moves: number) {
    const isNewest = moves === this.moves || limit === this.state;
    if (limit !== undefined && isNewest) this.hear(limit);
    // Which of the two is newer, only the house's list tells, once it has had time.
    else if (limit !== undefined) this.askAt(Date.now() + lag);
    // Who has no limit gets none by an order.
    else if (this.state !== undefined) askTwice(this.ask);
  }

  /** From the house's list, which can be older than what was heard of late: then only a later one tells. */
  follow(limit: number | undefined, askedAt: number) {
    if (limit === this.state) return;
    if (askedAt < this.settledAt) {
      this.askAt(this.settledAt);
      return;
    }
    if (this.state !== undefined) this.moves++;
    this.state = limit;
  }

  private askAt(time: number) {
    this.callOff();
    this.callOff = at(time, this.ask);
  }

  override dispose() {
    this.callOff();
    super.dispose();
  }
}

/** The sockets and the answers to orders tell it too. */
export const remainingLimitProvider = notifierFamily(
  (ref, saleId: number) => {
    // The next user has a limit of their own.
    ref.watch(authUserIdProvider);
    const listed = () =>
      dataOf(ref.read(registrationsProvider))?.find((registration) => registration.saleId === saleId)
        ?.remainingLimit;
    const notifier = new RemainingLimitValueNotifier(listed(), () => ref.invalidate(registrationsProvider));
    let askedAt = Date.now();
    ref.listen(registrationsProvider, (all) => {
      if (all.kind === 'loading' || all.isLoading) askedAt = Date.now();
      else if (all.kind === 'data') notifier.follow(listed(), askedAt);
    });
    return notifier;
  },
  { keepAlive: true },
);

/** Whether the user's bids in a sale are limited at all. */
export const isCoverageActiveProvider = family(
  (ref, saleId: number) =>
    dataOf(ref.watch(getSaleRegistrationProvider(saleId)))?.remainingLimit !== undefined,
  { keepAlive: true },
);
