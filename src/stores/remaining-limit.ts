import { BaseNotifier, notifierFamily } from '#state/notifier';

/** What the user may still bid in a sale, in euros; nothing while no limit is known. */
export class RemainingLimitValueNotifier extends BaseNotifier<number | undefined> {}

export const remainingLimitProvider = notifierFamily(
  (_ref, _saleId: number) => new RemainingLimitValueNotifier(undefined),
  { keepAlive: true },
);
