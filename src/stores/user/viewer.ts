/*
 * Decides what the current viewer may see on pictures of lots, joining the verified state, the API
 * language and a stored choice about mature content. The choice is kept in the preferences;
 * `shouldDisplayMatureProvider` loads it and `viewerProvider` turns its async state into a plain
 * boolean, false until a value has arrived. `hideMatureContent` resets the choice, and a listener
 * calls it when the user id changes.
 */
import { authUserIdProvider, isAuthenticatedProvider, isVerifiedUserProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import type { Viewer } from '#domain/censorship';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { asyncProvider, dataOf } from '#state/async';
import { type Access, provider } from '#state/provider';

/** Whoever signs in next has not allowed it. */
export async function hideMatureContent(ref: Access): Promise<void> {
  const preferences = ref.read(sharedPreferencesProvider);
  // The write must finish before the invalidation below: the provider reads the preferences again
  // and could otherwise pick up the old `true`.
  await preferences.setBool(VantorelPreferenceKey.shouldDisplayMatureContent, false);
  ref.invalidate(shouldDisplayMatureProvider);
}

/**
 * Holds no value of its own and exists for the listener, which starts when
 * `shouldDisplayMatureProvider` first reads it.
 */
const hiddenWithUserProvider = provider(
  (ref) => {
    ref.listen(authUserIdProvider, (_, former) => {
      // Going from user A to user B, or from A to `undefined`, clears the choice. Going from
      // `undefined` to A does not, so a sign-in has to clear it itself, as `signInThenUpdateUser`
      // does.
      if (former !== undefined) void hideMatureContent(ref);
    });
  },
  { keepAlive: true },
);

/** Whether the user chose to see mature content. Who changes the choice invalidates this. */
export const shouldDisplayMatureProvider = asyncProvider(
  async (ref) => {
    ref.read(hiddenWithUserProvider);
    const isSignedIn = ref.watch(isAuthenticatedProvider);
    const preferences = ref.read(sharedPreferencesProvider);
    await preferences.reload();
    const chosen = await preferences.maybeGetBool(VantorelPreferenceKey.shouldDisplayMatureContent);
    // A choice that was not stored counts as no, and without a signed-in user the result is false
    // whatever is stored.
    return isSignedIn && chosen === true;
  },
  { keepAlive: true, owner: authUserIdProvider },
);

/** Who looks at the pictures of lots. */
export const viewerProvider = provider<Required<Viewer>>(
  (ref) => ({
    isVerified: ref.watch(isVerifiedUserProvider),
    showsMature: ref.watch(shouldDisplayMatureProvider, (state) => dataOf(state) ?? false),
    language: ref.watch(shortApiLangProvider),
  }),
  { keepAlive: true },
);
