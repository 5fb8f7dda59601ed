/*
 * Checks where the data of a push message lead, including ids that are absent or malformed.
 */
import { expect, test } from 'vitest';
import { locationOf } from './notification-link';

// A lot without its saleId leads nowhere, and a saleId that holds a path of its own is refused
// rather than put into the location.
test.each([
  [{ deepLinkUriEnum: 'lot', lotId: '5', saleId: '2' }, '/sales/lot/5'],
  [{ deepLinkUriEnum: 'lot', lotId: '5' }, undefined],
  [{ deepLinkUriEnum: 'sale', saleId: '2', lotId: '5' }, '/sales/planning/sales/2'],
  [{ deepLinkUriEnum: 'sale', saleId: '../../profile?x=1' }, undefined],
  [{ deepLinkUriEnum: 'my-sales' }, '/my-sales'],
  [{ deepLinkUriEnum: 'my-registrations' }, '/sales/planning?myReg=true'],
  [{ deepLinkUriEnum: 'alerts' }, '/favorites?defaultTab=2'],
  [{ deepLinkUriEnum: 'elsewhere' }, undefined],
  [{}, undefined],
])('%o leads to %s', (data, location) => {
  expect(locationOf({ data: data as Record<string, string> })).toBe(location);
});
