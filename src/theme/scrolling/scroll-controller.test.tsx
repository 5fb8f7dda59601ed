import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { inContainer } from '../../../tests/scope';
import { ScrollController } from './scroll-controller';
import { ScrollToTopButton } from './scroll-to-top-button';
import '../theme';

test('who scrolls up, more than a screen away from the top, gets a button that leads there', async () => {
  const controller = new ScrollController();
  const { container } = await render(
    <>
      <div ref={controller.attach} style={{ height: 400, overflow: 'auto' }}>
        <div style={{ height: 3000 }} />
      </div>
      <ScrollToTopButton controller={controller} />
    </>,
    inContainer(),
  );
  const list = container.firstElementChild!;
  const button = page.getByRole('button', { includeHidden: true });
  const scrollTo = async (top: number) => {
    const scrolled = new Promise((resolve) => list.addEventListener('scroll', resolve, { once: true }));
    list.scrollTop = top;
    await scrolled;
  };
  expect(container.scrollHeight, 'the page around it must not scroll').toBe(container.clientHeight);
  await scrollTo(500);
  await scrollTo(399);
  await expect.element(button).not.toBeVisible();
  await scrollTo(500);
  await expect.element(button).not.toBeVisible();
  await scrollTo(400);
  await expect.element(button).toBeVisible();
  await userEvent.click(button);
  await expect.poll(() => list.scrollTop).toBe(0);
  await expect.element(button).not.toBeVisible();
});
