import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '../theme';
import { VantorelUnlockSlider } from './unlock-slider';

async function slider() {
  vi.spyOn(Element.prototype, 'setPointerCapture').mockReturnValue();
  const onConfirm = vi.fn();
  await render(
    <div style={{ margin: '20px 60px' }}>
      <VantorelUnlockSlider label="Slide to bid" onConfirm={onConfirm} />
    </div>,
  );
  const keys = page.getByRole('slider', { name: 'Slide to bid' });
  const track = keys.element().parentElement!;
  /** Presses, moves and lets go at parts of the track's width. */
  const drag = (...parts: number[]) => {
    const { left, width } = track.getBoundingClientRect();
    const send = (type: string, part: number) =>
      track.dispatchEvent(
        new PointerEvent(type, {
          bubbles: true,
          isPrimary: true,
          pointerId: 1,
          clientX: left + part * width,
        }),
      );
    send('pointerdown', parts[0]!);
    for (const part of parts.slice(1)) send('pointermove', part);
    send('pointerup', parts.at(-1)!);
  };
  return { onConfirm, keys, drag, track };
}

test('only a drag that ends at the end of the track confirms, once each time', async () => {
  const { onConfirm, drag, track } = await slider();
  drag(0.1, 0.5, 0.85);
  drag(0.1, 0.5, 0.89);
  drag(0.1, 1.2, 0.6);
  drag(1);
  drag(0.9, 1.1);
  expect(onConfirm).not.toHaveBeenCalled();
  drag(0.1, 0.5, 1);
  expect(onConfirm).toHaveBeenCalledTimes(1);
  await expect.poll(() => Number(getComputedStyle(track).getPropertyValue('--slide'))).toBeCloseTo(0.2);
  drag(0.1, 1.1);
  expect(onConfirm).toHaveBeenCalledTimes(2);
});

test('the keyboard slides too', async () => {
  const { onConfirm, keys } = await slider();
  (keys.element() as HTMLElement).focus();
  await userEvent.keyboard('{End}{ArrowRight>6/}');
  expect(onConfirm).not.toHaveBeenCalled();
  await userEvent.keyboard('{ArrowRight}');
  expect(onConfirm).toHaveBeenCalledTimes(1);
});
