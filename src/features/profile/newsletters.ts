import type { DozUser } from '#backend/api/user';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { userDetailsProvider } from '#backend/session';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { askTwice } from '#state/recent-changes';
import { changeUser } from '#stores/user/update-user';

export type NewsletterType = 'brisel' | 'partners';

const fields = { brisel: 'newsletterKvp', partners: 'newsletterPartner' } as const;

/** Whether the user gets a newsletter. A change shows at once. */
export class NewsletterNotifier extends BaseNotifier<boolean> {
  /** One change after the other: what was wished last must arrive last. */
  private last: Promise<unknown> = Promise.resolve();
  /** How many changes the house has yet to hear of. */
  private waiting = 0;

  constructor(
    private readonly ref: Ref,
    private readonly type: NewsletterType,
    private stored: boolean,
  ) {
    super(stored, 'NewsletterNotifier');
  }

  /** Shows what the house has, unless it has yet to hear of a change. */
  follow(stored: boolean) {
    this.stored = stored;
    if (this.waiting === 0) this.state = stored;
  }

  /** Whether the house has taken the change. */
  async toggleNewsletter(): Promise<boolean> {
    const wanted = !this.state;
    this.state = wanted;
    this.waiting++;
    const apis = this.ref.read(authenticatedApisProvider);
    const sent = this.last.then(() => changeUser(this.ref, { [fields[this.type]]: wanted }, apis));
    this.last = sent.catch(() => {});
    const readRecord = () => this.ref.invalidate(userDetailsProvider);
    let isTaken = false;
    try {
      await sent;
      isTaken = true;
      readRecord();
    } catch (error) {
      this.logger.severe('A newsletter could not be changed', error);
      // The answer alone may have been lost.
      askTwice(readRecord);
    }
    this.waiting--;
    this.follow(isTaken ? wanted : this.stored);
    return isTaken;
  }
}

export const newsletterStatusProvider = notifierFamily((ref, type: NewsletterType) => {
  const stored = (details: AsyncValue<DozUser | undefined>) => dataOf(details)?.[fields[type]] ?? false;
  const notifier = new NewsletterNotifier(ref, type, stored(ref.read(userDetailsProvider)));
  ref.listen(userDetailsProvider, (details) => {
    if (details.kind === 'data' && !details.isLoading) notifier.follow(stored(details));
  });
  return notifier;
});
