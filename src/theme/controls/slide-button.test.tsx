/*
 * Drives the slider with made-up pointer events and with real keys, and checks when it confirms.
 * Positions are parts of the track's width, measured anew for each event.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '../theme';
import { VantorelUnlockSlider } from './unlock-slider';

async function slider() {
  // The browser knows no active pointer with the id 1, and the real method would throw.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockReturnValue();
  const onConfirm = vi.fn();
  await render(
    <div style={{ margin: '20px 60px', width: '320px' }}>
      <VantorelUnlockSlider label="Slide to bid" onConfirm={onConfirm} />
    </div>,
  );
  const keys = page.getByRole('slider', { name: 'Slide to bid' });
  const track = keys.element().parentElement!;
  const send = (type: string, part: number) => {
    const { left, width } = track.getBoundingClientRect();
    const clientX = left + part * width;
    track.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, clientX }));
  };
  /** Presses and moves at parts of the track's width. */
  const hold = (...parts: number[]) => {
    send('pointerdown', parts[0]!);
    for (const part of parts.slice(1)) send('pointermove', part);
  };
  const drag = (...parts: number[]) => {
    hold(...parts);
    send('pointerup', parts.at(-1)!);
  };
  // Polls, since the style changes only once React has drawn.
  const knobAt = (part: number) =>
    expect.poll(() => Number(getComputedStyle(track).getPropertyValue('--slide'))).toBeCloseTo(part);
  return { onConfirm, keys, hold, drag, knobAt };
}

test('the knob goes a little ahead of the finger; only letting go with it at the end confirms, once each time', async () => {
  const { onConfirm, hold, drag, knobAt } = await slider();
  // The knob is 24 pixels ahead, 0.075 of 320: 0.9 gives 0.975, short of the end, while 0.93 below
  // is capped at 1.
  drag(0.1, 0.5, 0.9);
  // Reaching the end doesn't count once the finger has gone back.
  drag(0.1, 1.2, 0.6);
  // A press without a move never drags, even at the end.
  drag(1);
  expect(onConfirm).not.toHaveBeenCalled();
  drag(0.1, 0.5, 0.93);
  expect(onConfirm).toHaveBeenCalledTimes(1);
  await knobAt(0.2);
  drag(0.5, 0.7, 1.1);
  expect(onConfirm).toHaveBeenCalledTimes(2);
  hold(0.1, 0.6);
  await knobAt(0.675);
});

test('the keyboard slides too', async () => {
  const { onConfirm, keys } = await slider();
  (keys.element() as HTMLElement).focus();
  // End asks for 100 but moves one step, from 0.2 to 0.3; six arrows lead to 0.9 and the seventh
  // to 1.
  await userEvent.keyboard('{End}{ArrowRight>6/}');
  expect(onConfirm).not.toHaveBeenCalled();
  await userEvent.keyboard('{ArrowRight}');
  expect(onConfirm).toHaveBeenCalledTimes(1);
});
