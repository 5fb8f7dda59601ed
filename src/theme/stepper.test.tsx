/*
 * Drives a three-page stepper by clicks and re-renders, and compares the page shown, the progress
 * and whether a page is flying in. The steps run in sequence on one mounted stepper, so each
 * expectation depends on the page that the earlier taps left.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type StepActions, VantorelStepper } from './stepper';
import './theme';

/**
 * The key defaults to the name, so pages differ unless a test gives them the same key.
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
  const { rerender } = await render(stepper(0));
  const state = () => [
    page.getByRole('paragraph').element().textContent,
    page.getByRole('progressbar').element().getAttribute('aria-valuenow'),
    document.getAnimations().some((animation) => animation.effect?.getTiming().duration === 500),
  ];
  const tap = (name: string) => userEvent.click(page.getByText(name));
  // Without this wait a flight from an earlier tap would still be found by the next `state()`.
  const settle = () => Promise.all(document.getAnimations().map((animation) => animation.finished));

  expect(state()).toEqual(['one', '25', false]);
  await tap('back');
  expect(state()).toEqual(['one', '25', false]);
  await tap('next');
  expect(state()).toEqual(['two', '50', true]);
  expect(document.activeElement?.textContent).toContain('two');
  // The body contains the text "two" as well, so the line before would pass even if focus had been
  // lost to it.
  expect(document.activeElement).not.toBe(document.body);
  await settle();
  await tap('next');
  expect(state()).toEqual(['three', '75', false]);
  await tap('next');
  expect(state()).toEqual(['three', '75', false]);
  await tap('back');
  await tap('back');
  // From three to two the key stays `shared`; the second step back changes it, hence the flight.
  expect(state()).toEqual(['one', '25', true]);
  await settle();
  await tap('far');
  expect(state()[0]).toBe('three');
  await rerender(stepper(0));
  // The same `initialStep` again does not move the stepper; only the changed one below does.
  expect(state()[0]).toBe('three');
  await rerender(stepper(1));
  expect(state()[0]).toBe('two');
});
