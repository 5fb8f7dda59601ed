/*
 * Drives the pager in a real browser, since it relies on true layout and scroll positions. One
 * pager is rerendered with other lists, indexes and widths, and each step builds on the scroll
 * position that the last one left.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { SwipePager } from './swipe-pager';

test('the page at rest stays when the list or the screen changes, with only its neighbours beside it', async () => {
  const onSettled = vi.fn();
  const screenWith = (ids: number[], index: number, width: number) => (
    <div style={{ width, height: 200 }}>
      <SwipePager ids={ids} index={index} onSettled={onSettled} page={(id) => <p>Lot {id}</p>} />
    </div>
  );
  const { container, rerender } = await render(screenWith([7], 0, 300));
  const pager = container.querySelector<HTMLElement>('[class*=pager]')!;
  const texts = () => [...pager.querySelectorAll('p')].map((page) => page.textContent);
  const expectPages = async (...pages: string[]) => {
    await expect.poll(texts).toEqual(pages);
    const seen = [...pager.querySelectorAll('p')].find(
      (page) => Math.abs(page.getBoundingClientRect().left - pager.getBoundingClientRect().left) < 1,
    );
    expect(seen?.textContent).toBe('Lot 7');
  };
  await expectPages('Lot 7');
  // Each id equals its index here, so lot 7 moves from index 0 to index 7.
  const long = Array.from({ length: 2000 }, (_, index) => index);
  await rerender(screenWith(long, 7, 300));
  await expectPages('Lot 6', 'Lot 7', 'Lot 8');
  // The list becomes 1, 2, 5, 6, 7 and so on, which puts lot 7 at index 4.
  await rerender(screenWith([1, 2, ...long.slice(5)], 4, 300));
  await expectPages('Lot 6', 'Lot 7', 'Lot 8');
  await rerender(screenWith(long, 7, 500));
  // Index 7 times the new width of 500 gives 3500.
  await expect.poll(() => pager.scrollLeft).toBe(3500);
  await expectPages('Lot 6', 'Lot 7', 'Lot 8');
  expect(onSettled).not.toHaveBeenCalled();

  const settledAfterScroll = () => {
    // 4000 / 500 is page 8. Polling repeats this scroll, yet a single call is expected.
    pager.scrollTo({ left: 4000, behavior: 'instant' });
    return onSettled.mock.calls;
  };
  await expect.poll(settledAfterScroll).toEqual([[8]]);

  await rerender(screenWith(long, 8, 500));
  pager.scrollTo({ left: 4500, behavior: 'instant' });
  // The event is dispatched synchronously, so page 9 must be reported without any wait for
  // stillness.
  pager.dispatchEvent(new Event('touchstart'));
  expect(onSettled, 'the next swipe begins before this one has come to rest').toHaveBeenLastCalledWith(9);
});
