/*
 * Stores a text before the notifier is first read, because loading starts in its constructor, then
 * adds a visit and checks the state, the stored text and the reports.
 */
import { expect, test } from 'vitest';
import { VantorelPreferenceKey, VantorelSharedPreferences } from '#services/preferences';
import { Container } from '#state/provider';
import { severeRecords } from '../../../tests/severe';
import { hasVisitedSaleProvider, visitedSalesNotifierProvider } from './visited-sales';

const preferences = new VantorelSharedPreferences();
const key = VantorelPreferenceKey.visitedSales;
const now = Math.floor(Date.now() / 1000);

async function start(stored: string) {
  await preferences.setString(key, stored);
  const reports = severeRecords();
  const app = new Container();
  return { app, reports, notifier: app.read(visitedSalesNotifierProvider.notifier) };
}
const stored = async () => JSON.parse((await preferences.maybeGetString(key))!);

test('a visited sale is remembered until a day after it took place', async () => {
  // Sale 5 took place 86,500 seconds ago, 100 more than a day, and is dropped; sale 6 has 400
  // seconds left.
  const { app, notifier } = await start(JSON.stringify({ 5: now - 86_500, 6: now - 86_000 }));
  await notifier.addVisit(7, now + 500);
  expect([5, 6, 7].map((id) => app.read(hasVisitedSaleProvider(id)))).toEqual([false, true, true]);
  expect(await stored()).toEqual({ 6: now - 86_000, 7: now + 500 });
});

// The texts fail at different checks: an array, a date that is no integer, and text that cannot be
// parsed.
test.each(['[]', '{"5":"today"}', 'no json'])('damaged visits are reported and dropped: %s', async (text) => {
  const { notifier, reports } = await start(text);
  // This waits for the load, so the report has been made once it returns.
  await notifier.addVisit(7, now);
  expect(reports).toHaveLength(1);
  expect(await stored()).toEqual({ 7: now });
});
