/*
 * Checks in a real browser that a label with `autoSize` shrinks when the element beside it grows,
 * although neither its text nor the row's width changes.
 */
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { VantorelLabel } from './label';
import '../theme';

test('a text shrinks when its neighbour takes its room', async () => {
  const row = (width: number) => (
    <div style={{ display: 'flex', width: 300 }}>
      <VantorelLabel text="Höchstgebot abgeben" size="button500" maxLines={1} autoSize />
      <span style={{ flex: 'none', width }} />
    </div>
  );
  const { container, rerender } = await render(row(0));
  const label = container.querySelector('span')!;
  const size = () => Number.parseFloat(getComputedStyle(label).fontSize);
  // The neighbour is 0px wide at first, so the text keeps its full size.
  await expect.poll(size).toBe(16);
  // Measuring it asks for its font, which is wider or narrower than the one before.
  expect(label.offsetWidth).toBeGreaterThan(0);
  // The width taken next must be that of the final font, as the neighbour's width is worked out
  // from it.
  await document.fonts.ready;
  const needed = label.offsetWidth;
  // Leaves the label 20px less than it needs: if it needs 140, the neighbour gets 180 of the 300
  // and 120 remain.
  await rerender(row(300 - needed + 20));
  await expect.poll(size).toBeLessThan(16);
  // A difference of zero means that no part of the text is cut off at the smaller size.
  await expect.poll(() => label.scrollWidth - label.clientWidth).toBeLessThanOrEqual(0);
});
