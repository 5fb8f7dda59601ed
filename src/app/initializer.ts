/*
 * Prepares what the app needs before its pages can be drawn: texts, package information and the
 * configuration made from it. The notifier goes from "notInitialized" through "initializing" to
 * "initialized", and `initializedProvider` gives the last state to code that can't do without the
 * configuration.
 */
import { secureStorageProvider } from '#backend/auth-service';
import { Configuration, userAgentProvider } from '#configuration/configuration';
import { loadTexts } from '#l10n/s';
import { packageInfo } from '#platform/package-info';
import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from '#services/preferences';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { provider } from '#state/provider';

/**
 * Only the last kind carries the environment, so `kind` must be checked before reading it.
 */
export type InitializerState =
  | { readonly kind: 'notInitialized' }
  | { readonly kind: 'initializing' }
  | { readonly kind: 'initialized'; readonly environment: { readonly configuration: Configuration } };

export class InitializerNotifier extends BaseNotifier<InitializerState> {
  constructor(private readonly preferences: VantorelSharedPreferences) {
    super({ kind: 'notInitialized' });
  }

  /**
   * If one of the three loads fails, this rejects and the state stays at "initializing". Calling
   * it again starts all of them anew.
   */
  async initialize(): Promise<void> {
    this.state = { kind: 'initializing' };
    // The texts are waited for, but their result isn't needed here.
    const [stored, { buildNumber, version }] = await Promise.all([
      this.preferences.maybeGetString(VantorelPreferenceKey.lastBuildNumber),
      packageInfo(),
      loadTexts(),
    ]);
    // Not waited for: a store that doesn't answer must not keep the app from starting.
    if (stored !== buildNumber) {
      void this.preferences.setString(VantorelPreferenceKey.lastBuildNumber, buildNumber);
    }
    const configuration = Configuration.briselLive(buildNumber, version);
    this.state = { kind: 'initialized', environment: { configuration } };
  }
}

export const initializerProvider = notifierProvider(
  (ref) => {
    // Only started early: the first requests need them.
    ref.read(userAgentProvider);
    ref.read(secureStorageProvider);
    return new InitializerNotifier(ref.watch(sharedPreferencesProvider));
  },
  { keepAlive: true },
);

export const initializedProvider = provider(
  (ref) => {
    // Watched, so the value is worked out again when the state changes.
    const state = ref.watch(initializerProvider);
    if (state.kind !== 'initialized') throw new Error('Application not initialized');
    return state;
  },
  { keepAlive: true },
);
