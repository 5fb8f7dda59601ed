/*
 * Decides whether to ask for a review of the app, and asks. Two stored dates, of the first opening
 * and of the last request, feed isReviewDue, which reads nothing itself. requestAppReview loads
 * both afresh, records the new request, and after a pause turns to the review dialog or else to
 * the store page.
 */
import { configurationProvider } from '#configuration/configuration';
import { inAppReview, openStorePage } from '#platform/app-store';
import { isInShell } from '#platform/plugin';
import { wait } from '#platform/timer';
import { asyncProvider } from '#state/async';
import { provider, type Ref } from '#state/provider';
import { sharedPreferencesProvider, VantorelPreferenceKey } from './preferences';

const day = 24 * 3600 * 1000;
const pause = 3000;

/**
 * Kept alive, a date once read stays in memory, which is why requestAppReview invalidates both
 * before it reads them.
 */
const dateProvider = (key: 'firstOpenAppDate' | 'lastReviewRequestDate') =>
  asyncProvider((ref) => ref.watch(sharedPreferencesProvider).maybeGetInt(VantorelPreferenceKey[key]), {
    keepAlive: true,
  });

export const firstOpenAppDateProvider = dateProvider('firstOpenAppDate');
export const lastInAppReviewRequestProvider = dateProvider('lastReviewRequestDate');

interface Dates {
  now: number;
  firstOpen: number | undefined;
  lastRequest: number | undefined;
}

/** Sparing: not before the app is known, and not again for a season. */
export function isReviewDue({ now, firstOpen, lastRequest }: Dates, allowFirstRequest: boolean): boolean {
  // Only whole days count: 7.99 days give 7, which is still short of 8.
  const daysSince = (date: number) => Math.floor((now - date) / day);
  const isRested = lastRequest !== undefined && daysSince(lastRequest) >= 91;
  // Without leave for a first request, or without a known first opening, only an earlier request
  // at least 91 days old makes another one due. Someone never asked is then not asked.
  if (!allowFirstRequest || firstOpen === undefined) return isRested;
  return daysSince(firstOpen) >= 8 && (lastRequest === undefined || isRested);
}

export class InAppReviewDateNotifier {
  constructor(private readonly ref: Ref) {}

  /**
   * Each call replaces the stored date and so starts the eight days anew; nothing here looks for
   * an earlier one.
   */
  async saveFirstOpenAppDate(): Promise<void> {
    const preferences = this.ref.read(sharedPreferencesProvider);
    await preferences.setInt(VantorelPreferenceKey.firstOpenAppDate, Date.now());
  }
}

export class InAppReviewRequestNotifier {
  constructor(private readonly ref: Ref) {}

  /** Asks for a review when it is due; in a browser there is no app to rate. */
  async requestAppReview(allowFirstRequest: boolean): Promise<void> {
    if (!isInShell()) return;
    const configuration = this.ref.read(configurationProvider);
    // Both may have been written since they were last read.
    this.ref.invalidate(firstOpenAppDateProvider.future);
    this.ref.invalidate(lastInAppReviewRequestProvider.future);
    const [firstOpen, lastRequest] = await Promise.all([
      this.ref.read(firstOpenAppDateProvider.future),
      this.ref.read(lastInAppReviewRequestProvider.future),
    ]);
    if (!isReviewDue({ now: Date.now(), firstOpen, lastRequest }, allowFirstRequest)) return;
    const preferences = this.ref.read(sharedPreferencesProvider);
    // Stored before the pause, so that a call made meanwhile reads a date of today and stops at
    // isReviewDue. The date stands even if no dialog appears afterwards.
    await preferences.setInt(VantorelPreferenceKey.lastReviewRequestDate, Date.now());
    await wait(pause);
    if (await inAppReview.isAvailable()) void inAppReview.request();
    else openStorePage(configuration);
  }
}

export const inAppReviewDateStateNotifier = provider((ref) => new InAppReviewDateNotifier(ref), {
  keepAlive: true,
});
export const inAppReviewRequestStateNotifier = provider((ref) => new InAppReviewRequestNotifier(ref), {
  keepAlive: true,
});
