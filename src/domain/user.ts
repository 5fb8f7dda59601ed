import type { DozUser } from '#backend/api/user';

export const UserExtension = {
  /** The auctioneers with whom the user has a VIB status. */
  vibAuctioneers: ({ vibStatuses }: DozUser): ReadonlySet<number> => new Set(vibStatuses),
};
