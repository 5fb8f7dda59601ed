import type { DozUser } from '#backend/api/user';
import type { AuthenticatedApisRepository } from '#backend/authenticated-repository';
import { userDetailsProvider } from '#backend/session';
import { dataOf } from '#state/async';
import type { Access } from '#state/provider';
import { readUntil } from '#state/read-until';
import { equals } from '#values/equality';
import { updateUserProvider } from './user';

/** Changes the user's record, and goes on once the house shows it: whatever comes next goes by the new record. */
export async function updateUser(
  ref: Access,
  changes: Partial<DozUser>,
  apis?: AuthenticatedApisRepository,
): Promise<void> {
  const former = dataOf(ref.read(userDetailsProvider));
  // The house may write a text or a date in a way of its own.
  const changed = await ref.read(updateUserProvider).edit(changes, apis);
  const fields = Object.keys(changes) as (keyof DozUser)[];
  const read = (user: DozUser | undefined) => fields.map((name) => user?.[name] || '');
  const isShown = (user: DozUser | undefined) =>
    equals(read(user), read(changed)) || !equals(read(user), read(former));
  // A record that can't be read takes nothing back.
  await readUntil(ref, userDetailsProvider, isShown).catch(() => {});
}
