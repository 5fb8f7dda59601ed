/*
 * Checks the mocks through the real providers: a container takes the mock at one place from each
 * group, then the lot search and the sales calendar must both show the state of that place.
 * Operations are called before the state is read, so a mock that reacted to them would fail.
 */
import { expect, test } from 'vitest';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { countOf, itemsOf } from '#state/paginated';
import { Container, override } from '#state/provider';
import { salesPlanningProvider, selectedSalePages } from '#stores/catalogue/sales-planning';
import { searchLotsProvider } from '#stores/catalogue/search-lots';
import { mocks } from './mocks';

/**
 * One place serves all groups, so they must list their states in the same order.
 */
const app = (place: number) =>
  new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    ...mocks.flatMap(({ members }) => members[place]!.overrides),
  ]);

test.each([
  [0, 'initialLoading', 0, 0],
  [1, 'initialLoadingFailed', 0, 0],
  // Sales of a kind that the calendar doesn't show are left out.
  [2, 'partiallyLoaded', 100, 16],
  [3, 'loadingMore', 100, 16],
  [4, 'loadingMoreFailed', 100, 16],
  [5, 'fullyLoaded', 20, 32],
])('mock %i stands for a screen that is %s, whatever is done', async (place, kind, lots, sales) => {
  const container = app(place);
  const { loadMore } = container.read(searchLotsProvider(undefined).notifier);
  await loadMore(true);
  await container.read(salesPlanningProvider.notifier).selectTab('onSite');
  const search = container.read(searchLotsProvider(undefined)).lots;
  expect([search.kind, countOf(search)]).toEqual([kind, lots]);
  // 20 cards run through five types, four cards each: 16 remain without one type, and 32 of 40.
  const calendar = container.read(salesPlanningProvider);
  expect([selectedSalePages(calendar).kind, itemsOf(selectedSalePages(calendar)).length]).toEqual([
    kind,
    sales,
  ]);
  // Only the search for `undefined` is replaced; another argument still gets the live notifier.
  expect(container.read(searchLotsProvider(5)).lots.kind).toBe('notLoaded');
});
