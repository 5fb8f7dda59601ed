/*
 * Serves two stored flags, for unseen alerts and unseen won lots, as providers that stay alive.
 * Reading either one hooks into the app's life cycle, so that both are read again on resume.
 * Missed pushes and seen screens change the stored value first and then invalidate what was read.
 */
import type { PushMessage } from '#platform/notifications';
import { backgroundPushHandler } from '#services/background-push';
import { appLifeCycleProvider } from '#services/life-cycle';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { asyncProvider } from '#state/async';
import { type Container, provider, type Ref } from '#state/provider';

/** Pushes may have come while the app was away. */
const refreshProvider = provider(
  (ref) => {
    const resume = () => readAgain(ref.container);
    ref.onDispose(ref.read(appLifeCycleProvider).take('unseenFlags', { resume }));
  },
  { keepAlive: true },
);

const flag = (key: VantorelPreferenceKey) =>
  asyncProvider(
    async (ref: Ref) => {
      // Read for its effect alone: the first flag to load registers the resume handler, and the
      // second finds it in place.
      ref.read(refreshProvider);
      const preferences = ref.read(sharedPreferencesProvider);
      // Has to come before getBool, so that a value stored from outside this running app is picked
      // up.
      await preferences.reload();
      return preferences.getBool(key, false);
    },
    { keepAlive: true },
  );

export const hasUnseenAlertsProvider = flag(VantorelPreferenceKey.hasUnseenAlerts);
export const hasUnseenWonLotsProvider = flag(VantorelPreferenceKey.hasUnseenWonLots);

function readAgain(container: Container) {
  container.invalidate(hasUnseenAlertsProvider.future);
  container.invalidate(hasUnseenWonLotsProvider.future);
}

/** For messages that came while no code could note them. */
export async function noteMissed(container: Container, messages: readonly PushMessage[]): Promise<void> {
  if (messages.length === 0) return;
  // One at a time and in order; the flags are read again only after the last.
  for (const message of messages) await backgroundPushHandler(message);
  readAgain(container);
}

/**
 * The names here must also be members of VantorelPreferenceKey, as markSeen uses one name for
 * both.
 */
const flags = { hasUnseenAlerts: hasUnseenAlertsProvider, hasUnseenWonLots: hasUnseenWonLotsProvider };

/** What was new is on screen: its badge goes. */
export async function markSeen(container: Container, name: keyof typeof flags): Promise<void> {
  // Awaited before the invalidation, or the flag could be read again while still true.
  await container.read(sharedPreferencesProvider).setBool(VantorelPreferenceKey[name], false);
  container.invalidate(flags[name]);
}
