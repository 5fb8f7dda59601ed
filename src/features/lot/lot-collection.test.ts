/*
 * Checks where the lot on screen ends up when the list of a pager changes, and that two pagers
 * keep separate places. Each test gets a container of its own, so no state passes between them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { Container } from '#state/provider';
import { lotToScrollToStateProvider } from '#stores/catalogue/lot-to-scroll-to';
import { lotDetailCollectionProvider } from './lot-collection';

let app: Container;
beforeEach(() => {
  app = new Container();
});
afterEach(() => app.dispose());

const pager = (layer: number, initialLotId: number) => {
  const provider = lotDetailCollectionProvider({ layer, initialLotId });
  app.listen(provider, () => {});
  return app.read(provider.notifier);
};

// Each row starts from [1, 2, 3] with lot 3 at place 2. In [3, 2, 3, 4] that place still holds lot
// 3, so it wins over place 0. [1, 2] is the old list without lot 3, so its neighbour at place 1
// follows; [1] is not, so lot 3 stays alone.
test.each([
  ['grows', [1, 2, 3, 4], [1, 2, 3, 4], 2],
  ['names the lot twice', [3, 2, 3, 4], [3, 2, 3, 4], 2],
  ['is sorted anew', [3, 1, 2], [3, 1, 2], 0],
  ['is loaded anew without the lot', [7, 8, 9], [3], 0],
  ['is shorter after a reload', [1], [3], 0],
  ['loses the lot that was on screen', [1, 2], [1, 2], 1],
  ['is empty', [], [3], 0],
])('when the list %s, no other lot slips under the finger', (_, listed, lotIds, selectedLot) => {
  const lots = pager(1, 3);
  lots.updateLots([1, 2, 3]);
  expect(lots.state).toEqual({ lotIds: [1, 2, 3], selectedLot: 2 });
  lots.updateLots(listed);
  expect(lots.state).toEqual({ lotIds, selectedLot });
});

test('two pagers of one list keep apart; each tells the list which lot was seen last', () => {
  const [first, second] = [pager(1, 1), pager(2, 2)];
  for (const lots of [first, second]) lots.updateLots([1, 2, 3]);
  second.selectLot(2);
  expect([first.selectedLotId, second.selectedLotId]).toEqual([1, 3]);
  expect(app.read(lotToScrollToStateProvider)).toEqual({ index: 2, lotId: 3 });
});
