import { useDoor } from '#domain/doors';
import type { LotContext } from '#domain/lot-context';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { useContainer } from '#state/react';

/** Opens an order for a lot; first what the user has not yet chosen to be spared. */
export function usePlaceLiveAutobid(): (lot: LotContext) => Promise<void> {
  const container = useContainer();
  const addLiveAutobid = useDoor('addLiveAutobid');
  const orderWarning = useDoor('orderWarning');
  return async (lot) => {
    const preferences = container.read(sharedPreferencesProvider);
    const isKnown = await preferences.getBool(VantorelPreferenceKey.depositDontShowAgain, false);
    await (isKnown ? addLiveAutobid : orderWarning)(lot);
  };
}
