import { BaseNotifier, notifierProvider } from '#state/notifier';

/** The lot last seen in a pager: the list that it came from brings it into view and clears this. */
export const lotToScrollToStateProvider = notifierProvider(
  () => new BaseNotifier<{ readonly index: number; readonly lotId: number } | undefined>(undefined),
  { keepAlive: true },
);
