import { dataOf } from '#state/async';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import { family } from '#state/provider';
import { getSaleRegistrationProvider, registrationsProvider } from './registrations';

/** What the user may still bid in a sale, in euros; nothing while no limit is known. */
export class RemainingLimitValueNotifier extends BaseNotifier<number | undefined> {}

/** The sockets and the answers to bids write it too; the last one who writes is right. */
export const remainingLimitProvider = notifierFamily(
  (ref, saleId: number) => {
    const limit = () => {
      const all = ref.read(registrationsProvider);
      if (all.kind === 'loading') return undefined;
      return all.value?.find((registration) => registration.saleId === saleId)?.remainingLimit;
    };
    const notifier = new RemainingLimitValueNotifier(limit());
    // What is pushed while a list loads is newer than that list, or the same.
    let pushedDuring: Promise<unknown> | undefined;
    notifier.addListener(() => {
      pushedDuring = ref.read(registrationsProvider.future);
    });
    ref.listen(registrationsProvider, (all) => {
      const isFresh =
        all.kind === 'data' && !all.isLoading && pushedDuring !== ref.read(registrationsProvider.future);
      if (all.kind !== 'loading' && !isFresh) return;
      notifier.state = limit();
      pushedDuring = undefined;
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
