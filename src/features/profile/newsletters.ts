import { userDetailsProvider } from '#backend/session';
import { dataOf } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { updateUserProvider } from '#stores/user/user';

export type NewsletterType = 'brisel' | 'partners';

const fields = { brisel: 'newsletterKvp', partners: 'newsletterPartner' } as const;

/** Whether the user gets a newsletter. A change shows at once. */
export class NewsletterNotifier extends BaseNotifier<boolean> {
  /** One change after the other: what was wished last must arrive last. */
  private last: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly ref: Ref,
    private readonly type: NewsletterType,
    isSubscribed: boolean,
  ) {
    super(isSubscribed, 'NewsletterNotifier');
  }

  /** Whether the house has taken the change. */
  async toggleNewsletter(): Promise<boolean> {
    const wanted = !this.state;
    this.state = wanted;
    const sent = this.last.then(() =>
      this.ref.read(updateUserProvider).edit({ [fields[this.type]]: wanted }),
    );
    this.last = sent.catch(() => {});
    try {
      await sent;
      return true;
    } catch (error) {
      this.logger.severe('A newsletter could not be changed', error);
      this.state = !wanted;
      this.ref.invalidate(userDetailsProvider);
      return false;
    }
  }
}

export const newsletterStatusProvider = notifierFamily((ref, type: NewsletterType) => {
  const isSubscribed = ref.watch(userDetailsProvider, (user) => dataOf(user)?.[fields[type]]) ?? false;
  return new NewsletterNotifier(ref, type, isSubscribed);
});
