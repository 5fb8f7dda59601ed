import type { DozUser } from '#backend/api/user';

export const UserExtension = {
  /** The auctioneers with whom the user has a VIB status, and the single sales in which they have it. */
  vibAuctioneers: ({ vibStatuses }: DozUser): ReadonlySet<number> => new Set(vibStatuses),

  /** Where lots are sent: to the main address unless there is another one for that. */
  deliveryAddress: (user: DozUser | undefined) =>
    user?.addressDeliv
      ? {
          address: user.addressDeliv,
          zipCode: user.zipCodeDeliv,
          city: user.cityDeliv,
          country: user.countryDeliv,
        }
      : { address: user?.address, zipCode: user?.zipCode, city: user?.city, country: user?.country },
};
