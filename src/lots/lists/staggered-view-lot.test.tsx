/*
 * Runs the grid in a real browser with 500 lots and checks that only a window of cells is mounted,
 * that the visible ones come first, and that the scroll position follows a pager and survives a
 * change of width. `open` mounts it in a scroller of fixed size, from which the expected heights
 * are worked out by hand. Cells are known by their place in the list, since which of them are
 * mounted changes with scrolling.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import {
  DozLotCard,
  DozLotCardSaleStatusEnum,
  DozLotCardSaleTypeEnum,
  DozLotCardTransportSizeEnum,
} from '#backend/api/lot';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { lotToScrollToStateProvider } from '#stores/catalogue/lot-to-scroll-to';
import '#theme/theme';
import { StaggeredViewLot } from './staggered-view-lot';
import { getHeightToScroll, getTileHeight } from './tile-height';

/**
 * Repeats every four lots: a wide photo, a very tall one, one without a size, and none at all. Lot
 * 5 is thus tall and lot 6 has no size.
 */
const photos = [{ w: 800, h: 600 }, { w: 100, h: 1000 }, {}, undefined];

const lots = Array.from({ length: 500 }, (_, index) => {
  const photo = photos[index % photos.length];
  return DozLotCard.build({
    auctioneerId: 1,
    id: index,
    saleId: 3,
    slug: 'chair',
    saleStatus: DozLotCardSaleStatusEnum.CLOSED,
    saleType: DozLotCardSaleTypeEnum.LIVE,
    transportSize: DozLotCardTransportSizeEnum.S,
    photo: photo && { ...photo, path: `${index}.jpg` },
  });
});

// The house's list can move on between two pages, which then share a lot.
lots[20] = lots[19]!;

async function open() {
  const container = new Container([override(configurationSlot, () => Configuration.briselLive('1', '1'))]);
  const onTap = vi.fn();
  const { container: root } = await render(
    <ContainerScope container={container}>
      <div data-scroller style={{ height: 800, width: 374, overflow: 'auto' }}>
        <StaggeredViewLot lots={lots} onTap={onTap} origin="search" showLabel />
      </div>
    </ContainerScope>,
  );
  const scroller = root.querySelector<HTMLElement>('[data-scroller]')!;
  const cells = () => [...scroller.querySelectorAll('li')];
  return { container, scroller, cells, onTap };
}

/**
 * The attribute counts from 1, the lots from 0.
 */
const place = (cell: Element) => Number(cell.getAttribute('aria-posinset')) - 1;

test('tiles are as tall as was reckoned, in reading order, and never too many', async () => {
  const { scroller, cells } = await open();
  await expect.poll(() => cells().length).toBeGreaterThan(20);
  for (const cell of cells().slice(0, 8)) {
    expect(cell.firstElementChild!.getBoundingClientRect().height).toBeCloseTo(
      cell.getBoundingClientRect().height,
      1,
    );
  }
  const tops = cells().map((cell) => cell.offsetTop);
  expect(tops).toEqual(tops.toSorted((a, b) => a - b));

  // A far jump, a short step, the very end and back near the top, so the window is both replaced
  // and extended in either direction.
  for (const offset of [20_000, 20_400, scroller.scrollHeight, 300]) {
    scroller.scrollTop = offset;
    await expect
      .poll(() => {
        const seen = scroller.getBoundingClientRect();
        // Ten points, five heights in the middle of each column. Up to two may fall into the gaps
        // between cells; more would mean blank space on screen.
        const spots = [10, 200, 400, 600, 780].flatMap((y) => [90, 280].map((x) => [seen.x + x, seen.y + y]));
        return spots.filter(([x, y]) => document.elementFromPoint(x!, y!)?.closest('li')).length;
      })
      .toBeGreaterThan(7);
    expect(cells().length).toBeLessThanOrEqual(80);
    const places = cells().map(place);
    // The mounted places form one unbroken run: places 40 to 59 are 20 cells, and 59 - 40 = 20 -
    // 1.
    expect(Math.max(...places) - Math.min(...places)).toBe(places.length - 1);
  }
});

test('what is seen is drawn before the rest', async () => {
  const counts: number[] = [];
  const observer = new MutationObserver(() => counts.push(document.querySelectorAll('li').length));
  observer.observe(document, { childList: true, subtree: true });
  const { cells } = await open();
  await expect.poll(() => cells().length).toBeGreaterThan(30);
  observer.disconnect();
  // The first drawing that has cells holds just about a screenful; the wait above proves that more
  // than 30 follow.
  expect(counts.find((count) => count > 0)).toBeLessThan(12);
});

test('the grid follows a pager by the reckoned heights of the rows in between', async () => {
  const { container, scroller, cells, onTap } = await open();
  await expect.poll(() => cells().length).toBeGreaterThan(8);
  cells()
    .find((cell) => place(cell) === 3)!
    .querySelector('button')!
    .click();
  expect(onTap).toHaveBeenCalledWith(lots[3]);

  const target = container.read(lotToScrollToStateProvider.notifier);
  const show = async (index: number, lotId = index) => {
    target.state = { index, lotId };
    // The grid scrolls in a frame that it requests on hearing the target, so one frame more is
    // awaited before reading the position.
    await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    return Math.round(scroller.scrollTop);
  };
  // W = (374 - 8) / 2 = 183; lots without a photo count 150 in all, those without its size too.
  expect(await show(5)).toBe(0);
  // The place fits but the id is that of another lot, so the grid ignores it, as it did place 5,
  // which doesn't begin a row.
  expect(await show(6, 99)).toBe(0);
  const [wide, tall] = [Math.round(183 * 0.75 + 50), 183 * 2.5 + 50];
  // The tap left the count at lot 3. Going to 6 in steps of two passes lots 3 and 5: 150 + 507.5.
  expect(await show(6)).toBe(Math.round(150 + tall));
  expect(target.state).toBeUndefined();
  // Going back from 6 to 4 passes lot 4 alone, a wide one of 187.25.
  expect(await show(4)).toBe(Math.round(tall + 150 - wide));
  scroller.scrollTop = 100;
  // The way up from 4 is longer than the 100 px left, and the browser stops at the top.
  expect(await show(0)).toBe(0);
});

test('turning the phone and back leaves the lots where they were', async () => {
  const { scroller, cells } = await open();
  await expect.poll(() => cells().length).toBeGreaterThan(8);
  // Undefined while the cell isn't mounted, which the polls below take as not there yet.
  const top = (index: number) => {
    const cell = cells().find((one) => place(one) === index);
    return cell && cell.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  };
  scroller.scrollTop = 20_000;
  await expect.poll(() => cells().some((cell) => top(place(cell))! > 0)).toBe(true);
  const seen = place(cells().find((cell) => top(place(cell))! >= 0)!);
  const before = top(seen)!;
  // The other width changes the height of the photos and with it all tops, yet the lot seen first
  // has to stay at the same distance from the scroller's edge.
  for (const width of [812, 374]) {
    scroller.style.width = `${width}px`;
    await expect.poll(() => Math.round(top(seen) ?? -1)).toBe(Math.round(before));
  }
  expect(scroller.scrollTop).toBe(20_000);
});

test('heights that a list scrolls by', () => {
  const heights = [10, 20, 30, 40, 50, 60, 70];
  // From 3 to 6 adds 40 + 60. From 6 to 4 takes only 50, negated. Place 99 is cut to the last one,
  // 6, so 10 + 30 + 50 are added.
  const steps = [
    [3, 3, 0],
    [3, 6, 100],
    [6, 4, -50],
    [0, 99, 90],
  ] as const;
  for (const [from, to, sum] of steps) expect(getHeightToScroll(2, heights, from, to)).toBe(sum);
  const size = { width: 183, showLabel: true, isTablet: false };
  // 183 / (800 / 600) = 137.25 for the photo and 50 for the label below it. Without a photo the
  // 150 stand for the whole tile.
  expect(getTileHeight(lots[0]!, size)).toBeCloseTo(187.25);
  expect(getTileHeight(lots[3]!, size)).toBe(150);
});
