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
  await expect.poll(size).toBe(16);
  const needed = label.offsetWidth;
  await rerender(row(300 - needed + 20));
  await expect.poll(size).toBeLessThan(16);
  expect(label.scrollWidth).toBeLessThanOrEqual(label.clientWidth);
});
