import type { DozUser } from '#backend/api/user';
import type { AuthenticatedApisRepository } from '#backend/authenticated-repository';
import { recentUserChangesProvider, userDetailsProvider } from '#backend/session';
import { wait } from '#platform/timer';
import type { Access } from '#state/provider';
import { readAnew } from '#state/read-until';
import { updateUserProvider } from './user';

/** Changes the user's record: whoever reads it from then on sees it there. */
export async function changeUser(
  ref: Access,
  changes: Partial<DozUser>,
  apis?: AuthenticatedApisRepository,
): Promise<void> {
  const recent = ref.read(recentUserChangesProvider);
  const answer = await ref.read(updateUserProvider).edit(changes, apis);
  for (const name of Object.keys(changes) as (keyof DozUser)[]) {
    // The house may write a text or a date in a way of its own.
    const value = answer?.[name] ?? changes[name];
    // What is undefined was never sent.
    if (value !== undefined) recent.add(name, (user) => user.rebuild({ [name]: value }));
  }
}

/** The same for whoever goes on by the record. */
export async function updateUser(
  ref: Access,
  changes: Partial<DozUser>,
  apis?: AuthenticatedApisRepository,
): Promise<void> {
  await changeUser(ref, changes, apis);
  await readUser(ref);
}

/** In milliseconds. */
const patience = 5000;

/** Reads the record anew. Without an answer the user goes on all the same. */
export const readUser = (ref: Access): Promise<DozUser | undefined> =>
  Promise.race([readAnew(ref, userDetailsProvider).catch(() => undefined), wait(patience)]);
