import { afterEach, beforeEach, expect, test } from 'vitest';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { updateUserProvider } from '#stores/user/user';
import { startApp } from '../../../house/device';
import { createHouse, type House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import {
  notificationPreferencesNotifierProvider,
  preferenceForTypeProvider,
} from './notification-preferences';

let house: House;
let app: Container;

beforeEach(async () => {
  house = createHouse();
  app = await startApp(house, await house.listen());
  await app.read(updateUserProvider).signInThenUpdateUser('buyer@example.test', password);
});
afterEach(async () => {
  app.dispose();
  await house.close();
});

const shown = (type: 'newAlert' | 'wonLot') => app.read(preferenceForTypeProvider(type));

test('quick taps all count, and a failure takes back only its own', async () => {
  const provider = notificationPreferencesNotifierProvider;
  const notifier = app.read(provider.notifier);
  // Nothing is known yet, so nothing can be changed.
  await notifier.updateEmailForType('newAlert', false);
  expect(house.log.read({ match: 'notification-preferences/update' })).toEqual([]);
  await expect.poll(() => dataOf(app.read(provider))?.get('newAlert')).toBe('BOTH');

  house.rules.add({ match: 'POST /notification-preferences/update', status: 500, times: 1 });
  const changes = [
    notifier.updateMobileForType('wonLot', false),
    notifier.updateEmailForType('newAlert', false),
    notifier.updateMobileForType('newAlert', false),
  ];
  expect(shown('newAlert')).toEqual({ email: false, mobile: false });
  expect(shown('wonLot')?.mobile).toBe(false);
  await Promise.all(changes);
  expect(shown('wonLot')?.mobile).toBe(true);
  expect(shown('newAlert')).toEqual({ email: false, mobile: false });
  await notifier.loadPreferences();
  expect(shown('newAlert')).toEqual({ email: false, mobile: false });
});
