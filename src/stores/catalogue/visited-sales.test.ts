import { expect, test, vi } from 'vitest';
import { ErrorMonitoringService, errorMonitoringServiceProvider } from '#services/monitoring';
import { VantorelPreferenceKey, VantorelSharedPreferences } from '#services/preferences';
import { Container, override } from '#state/provider';
import { hasVisitedSaleProvider, visitedSalesNotifierProvider } from './visited-sales';

const preferences = new VantorelSharedPreferences();
const key = VantorelPreferenceKey.visitedSales;
const now = Math.floor(Date.now() / 1000);

async function start(stored: string) {
  await preferences.setString(key, stored);
  const monitoring = new ErrorMonitoringService();
  const report = vi.spyOn(monitoring, 'captureException');
  const app = new Container([override(errorMonitoringServiceProvider, () => monitoring)]);
  return { app, report, notifier: app.read(visitedSalesNotifierProvider.notifier) };
}
const stored = async () => JSON.parse((await preferences.maybeGetString(key))!);

test('a visited sale is remembered until a day after it took place', async () => {
  const { app, notifier } = await start(JSON.stringify({ 5: now - 86_500, 6: now - 86_000 }));
  await notifier.addVisit(7, now + 500);
  expect([5, 6, 7].map((id) => app.read(hasVisitedSaleProvider(id)))).toEqual([false, true, true]);
  expect(await stored()).toEqual({ 6: now - 86_000, 7: now + 500 });
});

test.each(['[]', '{"5":"today"}', 'no json'])('damaged visits are reported and dropped: %s', async (text) => {
  const { notifier, report } = await start(text);
  await notifier.addVisit(7, now);
  expect(report).toHaveBeenCalledTimes(1);
  expect(await stored()).toEqual({ 7: now });
});
