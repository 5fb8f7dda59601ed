/*
 * Puts an address into one line for display and opens a street address as a map search outside the
 * app.
 */
import type { Address } from '#backend/api/address';
import { openOutside } from '#platform/outside';

export const AddressExtension = {
  /** A venue is known by its name; any other place by its street, or in short by its city. */
  label(address: Address, countries: ReadonlyMap<number, string>, { small = false } = {}): string {
    if (address.name) return address.name;
    const country = address.country === undefined ? undefined : countries.get(address.country);
    const place = [address.city, country].filter(Boolean).join(', ');
    if (small) return place;
    // Street "1 rue X", zip code "75009", city "Paris" and country "France" give "1 rue X - 75009
    // Paris, France"; a missing part takes its separator with it.
    return [address.address, [address.zipCode, place].filter(Boolean).join(' ')].filter(Boolean).join(' - ');
  },
};

const maps = import.meta.env?.VITE_MAPS_ORIGIN || 'https://www.google.com';

export function openNativeMap(street: string, city: string, country: string, zipCode: string) {
  const query = new URLSearchParams({ api: '1', query: `${street}, ${zipCode} ${city}, ${country}` });
  if (!openOutside(`${maps}/maps/search/?${query}`)) throw new Error('Could not open map.');
}
