/*
 * Checks in a real browser how taps are told apart: nested surfaces, single and double taps, a
 * page's Back button and the header of a dropdown. Most cases count calls of mock handlers, and
 * the others look at the navigator or at the page itself. Waiting is done by polling, as some
 * effects come late.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { LayerContext, navigatorProvider } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { VantorelAnimatedDropdown } from '../motion/animated-dropdown';
import { VantorelAppBar } from '../pages/app-bar';
import { VantorelLabel } from './label';
import { Tap } from './tap';
import '../theme';

test('a tile and the heart on it are tapped apart', async () => {
  const [tile, heart] = [vi.fn(), vi.fn()];
  await render(
    <Tap holdsTaps aria-label="Lot 12" onTap={tile}>
      <p>Still life</p>
      <Tap onTap={heart}>Follow</Tap>
    </Tap>,
  );
  await page.getByRole('button', { name: 'Follow' }).click();
  expect([heart.mock.calls.length, tile.mock.calls.length]).toEqual([1, 0]);
  // The tile's surface lies under its content and is what takes the tap, so `force` skips the
  // check that the text itself receives it.
  await page.getByText('Still life').click({ force: true });
  expect([heart.mock.calls.length, tile.mock.calls.length]).toEqual([1, 1]);
});

test('a double tap is not two taps', async () => {
  const [once, twice] = [vi.fn(), vi.fn()];
  await render(
    <Tap onTap={once} onDoubleTap={twice}>
      Logo
    </Tap>,
  );
  const logo = page.getByRole('button').element() as HTMLElement;
  // Native clicks run at once, so both surely fall into the time for a double tap.
  logo.click();
  logo.click();
  expect(twice).toHaveBeenCalledTimes(1);
  // The pair is used up, so this third tap starts a new wait and counts as a single one when the
  // time is over.
  logo.click();
  await expect.poll(() => once.mock.calls.length).toBe(1);
  expect(twice).toHaveBeenCalledTimes(1);
});

test('Back closes its own page only, however often it is tapped', async () => {
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  for (const name of ['first', 'second', 'third']) void navigator.push(name);
  await render(
    <ContainerScope container={container}>
      <LayerContext value={navigator.top}>
        <VantorelAppBar title="Lot 12" />
      </LayerContext>
    </ContainerScope>,
  );
  const back = page.getByRole('button', { name: 'Back' });
  await back.click();
  // The bar is still bound to the third layer, which is already closed, so the second tap must not
  // close another.
  await back.click();
  expect(navigator.live.map((layer) => layer.content)).toEqual(['first', 'second']);
});

test('a dropdown holds its content only while it is open', async () => {
  await render(
    <VantorelAnimatedDropdown
      icon="truck"
      title="Delivery"
      content={<VantorelLabel size="paragraph500" text="By courier" />}
    />,
  );
  const header = page.getByRole('button', { name: 'Delivery' });
  await header.click();
  await expect.element(page.getByText('By courier')).toBeVisible();
  await header.click();
  await expect.poll(() => page.getByText('By courier').elements().length).toBe(0);
});
