/*
 * Runs ScrollController and ScrollToTopButton together on a real scrolling element, 400 high. The
 * test first looks at where the button appears, then at which releases of a touch count as a tap,
 * and at last lets a click scroll the list for real.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { inContainer } from '../../../tests/scope';
import { ScrollController } from './scroll-controller';
import { ScrollToTopButton } from './scroll-to-top-button';
import '../theme';

test('a list that stands a screen or more down has a button that leads back to its top', async () => {
  const controller = new ScrollController();
  const { container } = await render(
    <div ref={controller.attach} style={{ height: 400, paddingBottom: 'var(--list-end)', overflow: 'auto' }}>
      <div style={{ height: 3000 }} />
      <ScrollToTopButton controller={controller} />
    </div>,
    inContainer(),
  );
  const list = container.firstElementChild!;
  const button = page.getByRole('button', { includeHidden: true });
  const scrollTo = async (top: number) => {
    // Listening starts before the position changes, so the event can't be missed. The new position
    // must differ from the old, or no event would come.
    const scrolled = new Promise((resolve) => list.addEventListener('scroll', resolve, { once: true }));
    list.scrollTop = top;
    await scrolled;
  };
  await scrollTo(399);
  await expect.element(button).not.toBeVisible();
  await scrollTo(400);
  await expect.element(button).toBeVisible();
  const { x, y } = button.element().getBoundingClientRect();
  const letGo = (clientX: number) => {
    const pointer = { bubbles: true, pointerType: 'touch', clientX, clientY: y + 28 };
    button.element().dispatchEvent(new PointerEvent('pointerup', pointer));
  };
  const goUp = vi.spyOn(controller, 'animateTo').mockResolvedValue();
  letGo(x - 100);
  expect(goUp, 'a swipe to its side is no tap').not.toHaveBeenCalled();
  letGo(x + 28);
  expect(goUp).toHaveBeenCalledOnce();
  goUp.mockRestore();
  await userEvent.click(button);
  // The way up is animated over several frames, hence the polling.
  await expect.poll(() => list.scrollTop).toBe(0);
  await expect.element(button).not.toBeVisible();
});
