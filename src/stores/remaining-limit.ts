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
    ref.listen(registrationsProvider, (all) => {
      // Not while it loads again, nor after a failure: what was pushed meanwhile is newer than the list.
      if (all.kind === 'loading' || (all.kind === 'data' && !all.isLoading)) notifier.state = limit();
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
