/*
 * Drives VantorelStepper in a browser through small pages whose buttons call its actions. The
 * tests look at the page shown, the progress, the focus, the running animations, what a tap would
 * hit and where the page begins. Clicks whose motion matters are flushed at once, so that the
 * checks run before it can end.
 */
import { flushSync } from 'react-dom';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { inContainer } from '../../../tests/scope';
import { type StepActions, VantorelStepper } from './stepper';
import '../theme';

/**
 * Pages with the same key are one element to React, so moving between them swaps the text without
 * a fly-in. The 99 lies past every list here and has to be limited to the last page.
 */
const step =
  (name: string, key = name) =>
  (actions: StepActions) => (
    <div key={key}>
      <p>{name}</p>
      <button type="button" onClick={actions.next}>
        next
      </button>
      <button type="button" onClick={actions.back}>
        back
      </button>
      <button type="button" onClick={() => actions.setStepValue(99)}>
        far
      </button>
    </div>
  );

test('moves within its pages; only a page with another key flies in', async () => {
  const steps = [step('one'), step('two', 'shared'), step('three', 'shared')];
  const stepper = (initialStep: number) => (
    <VantorelStepper steps={steps} initialStep={initialStep} showProgress />
  );
  const { rerender } = await render(stepper(0), inContainer());
  // The page's text, the percentage and whether a motion of 500 ms is present. Three steps count
  // as four parts, so they give 25, 50 and 75, and never 100.
  const state = () => [
    page.getByRole('paragraph').element().textContent,
    page.getByRole('progressbar').element().getAttribute('aria-valuenow'),
    document.getAnimations().some((animation) => animation.effect?.getTiming().duration === 500),
  ];
  /** The animation that follows is looked at before it can end. */
  const tap = (name: string) => {
    // A click from code doesn't move the focus, so it is set by hand; the button then leaves
    // together with the focus.
    const button = page.getByText(name).element() as HTMLElement;
    button.focus();
    flushSync(() => button.click());
  };
  const settle = () => Promise.all(document.getAnimations().map((animation) => animation.finished));

  expect(state()).toEqual(['one', '25', false]);
  // Back from the first page is limited to 0, the step already shown, so nothing changes and
  // nothing flies.
  tap('back');
  expect(state()).toEqual(['one', '25', false]);
  tap('next');
  expect(state()).toEqual(['two', '50', true]);
  expect(document.activeElement?.textContent).toContain('two');
  // The body's text contains the page's too, so the check before this one would also pass with the
  // focus lost to the body.
  expect(document.activeElement).not.toBe(document.body);
  await settle();
  tap('next');
  expect(state()).toEqual(['three', '75', false]);
  tap('next');
  expect(state()).toEqual(['three', '75', false]);
  // From three to two the key is shared; only the second tap, from two to one, starts a motion.
  tap('back');
  tap('back');
  expect(state()).toEqual(['one', '25', true]);
  await settle();
  tap('far');
  expect(state()[0]).toBe('three');
  // The same initialStep again leaves the reader's place alone; only a changed one, as in the next
  // rerender, moves the flow.
  await rerender(stepper(0));
  expect(state()[0]).toBe('three');
  await rerender(stepper(1));
  expect(state()[0]).toBe('two');
});

test('a page that asks twice moves the flow once', async () => {
  // Both calls come from one drawing and ask for 0 + 1. After the first, the place is no longer
  // the one they were made for, so the second is dropped.
  const twice = (actions: StepActions) => (
    <button key="twice" type="button" onClick={() => [actions.next(), actions.next()]}>
      twice
    </button>
  );
  await render(
    <VantorelStepper steps={[twice, step('two'), step('three')]} initialStep={0} showProgress={false} />,
    inContainer(),
  );
  await page.getByText('twice').click();
  await expect.element(page.getByText('two')).toBeVisible();
});

test('the second tap of a double tap reaches no button of the next page, also where that is higher than its room', async () => {
  await render(
    <div style={{ height: 10 }}>
      <VantorelStepper steps={[step('one'), step('two')]} initialStep={0} showProgress={false} />
    </div>,
    inContainer(),
  );
  // Asks the browser what lies five pixels inside the button's corner; anything that covers the
  // button is returned instead of it.
  const isHit = () => {
    const button = page.getByText('back').element();
    const { x, y } = button.getBoundingClientRect();
    return document.elementFromPoint(x + 5, y + 5) === button;
  };
  expect(isHit()).toBe(true);
  flushSync(() => (page.getByText('next').element() as HTMLElement).click());
  // Where it has flown to is not what keeps taps away.
  for (const motion of document.getAnimations()) {
    // Motions of pseudo-elements are left running, so the page is at its final place while they
    // still last.
    if (!(motion.effect as KeyframeEffect).pseudoElement) motion.finish();
  }
  expect(isHit()).toBe(false);
  // The block has to end by itself, or the page's buttons would stay out of reach.
  await expect.poll(isHit).toBe(true);
});

test('a page begins at its top, though the last one was scrolled down to its button', async () => {
  const { container } = await render(
    <div style={{ maxHeight: 20, overflow: 'auto' }}>
      <VantorelStepper steps={[step('one'), step('two')]} initialStep={0} showProgress />
    </div>,
    inContainer(),
  );
  const room = container.querySelector('div')!;
  room.scrollTop = room.scrollHeight;
  flushSync(() => (page.getByText('next').element() as HTMLElement).click());
  const top = (element: Element) => element.getBoundingClientRect().top;
  // One pixel is allowed for rounding. Were the old scroll position kept, the new page's top could
  // lie above the room's edge.
  expect(top(page.getByText('two').element())).toBeGreaterThan(top(room) - 1);
});
