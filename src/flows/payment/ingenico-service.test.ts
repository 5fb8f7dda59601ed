/*
 * Loads a card page whose address has been patched in the test house, and checks that the load
 * fails and is reported.
 */
import { expect, test, vi } from 'vitest';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { startApp } from '../../../tests/start-app';
import { hostedTokenizationProvider } from './ingenico-service';

test('a card page at an address that is not safe stays closed, and the monitor hears of it', async () => {
  const { app, house } = await startApp('buyer@example.test');
  const report = vi.spyOn(app.read(errorMonitoringServiceProvider), 'captureException');
  house.rules.add({ match: 'GET /tokenize', patch: { hostedTokenizationUrl: 'http://elsewhere.example/' } });
  const page = hostedTokenizationProvider({ isStored: false, saleId: 201 });
  await expect(app.read(page.future)).rejects.toThrow('no safe address');
  // Exactly one report is expected, with the error as its sole argument and without the refused
  // address in its message.
  expect(report.mock.calls).toMatchObject([[{ message: expect.not.stringContaining('elsewhere') }]]);
});
