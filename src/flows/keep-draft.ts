import { authUserIdProvider, forgottenWithUser } from '#backend/session';
import { drafts, type Entry } from '#platform/drafts';
import { isBack, isReloaded } from '#platform/life-cycle';
import type { Access, Ref } from '#state/provider';

interface Form {
  /** What is worth keeping of what has been typed, as plain data. */
  draft: unknown;
  addListener(listener: () => void): () => void;
}

/** In milliseconds. */
const longestAway = 30 * 60_000;

const isGivenUp = ({ drafts: { steps }, time }: Entry) =>
  steps === undefined || Date.now() - time > longestAway;

/** Whoever opens the app on a phone next may be somebody else, who must not find what was given up. */
export function clearLeftOvers() {
  drafts.bringBack();
  if (!isReloaded() && !isBack()) drafts.clearLeft(isGivenUp);
}

/**
 * What was being typed in this tab before a reload. What another user has typed is cleared: they may have signed out
 * in another tab meanwhile. What a guest has typed stays.
 */
export function takeDrafts(ref: Access) {
  const { owner } = drafts.all();
  if (owner !== undefined && owner !== ref.read(authUserIdProvider)) drafts.clear();
  return drafts.all();
}

/** Keeps it over a reload, for whoever is signed in now. */
export function saveDraft(ref: Access, name: string, draft: unknown) {
  takeDrafts(ref);
  drafts.set({ [name]: draft, owner: ref.read(authUserIdProvider) });
}

/** Lets a form outlive a reload, but not its user. */
export function keepDraft<F extends Form>(ref: Ref, name: string, form: F): F {
  forgottenWithUser(ref);
  const kept = takeDrafts(ref)[name];
  if (kept !== undefined) form.draft = kept;
  ref.onDispose(form.addListener(() => saveDraft(ref, name, form.draft)));
  ref.onDispose(() => drafts.set({ [name]: undefined }));
  return form;
}
