import { authUserIdProvider, forgottenWithUser } from '#backend/session';
import { drafts } from '#platform/drafts';
import type { Ref } from '#state/provider';

interface Form {
  /** What is worth keeping of what has been typed, as plain data. */
  draft: unknown;
  addListener(listener: () => void): () => void;
}

/** Lets a form outlive a reload, but not its user. */
export function keepDraft<F extends Form>(ref: Ref, name: string, form: F): F {
  forgottenWithUser(ref);
  const kept = drafts.all()[name];
  if (kept !== undefined) form.draft = kept;
  const save = () => drafts.set({ [name]: form.draft, owner: ref.read(authUserIdProvider) });
  ref.onDispose(form.addListener(save));
  ref.onDispose(() => drafts.set({ [name]: undefined }));
  return form;
}
