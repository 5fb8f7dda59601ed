/*
 * Checks what becomes of the old child when the switcher gets a new one: it stays in the DOM with
 * its state while it fades, and goes even if no animation ever ends.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AnimatedSizeSwitcher } from './animated-size';
import '../theme';

test('what leaves fades out as it was last seen', async () => {
  const switcher = (key: string, label: string) => (
    <AnimatedSizeSwitcher duration={60_000}>
      <input key={key} aria-label={label} />
    </AnimatedSizeSwitcher>
  );
  const { rerender } = await render(switcher('amount', 'Amount'));
  await userEvent.type(page.getByRole('textbox'), '500');
  const amount = document.querySelector('input')!;
  // The same key updates the field in place; only the next rerender, with another key, makes it
  // leave.
  await rerender(switcher('amount', 'Your amount'));
  await rerender(switcher('name', 'Name'));
  expect([...document.querySelectorAll('input')].map(({ ariaLabel }) => ariaLabel)).toEqual([
    'Your amount',
    'Name',
  ]);
  expect(document.querySelector('input')).toBe(amount);
});

// Without an `animationend`, removal is left to the switcher's timer, after 10 + 1000 ms.
test('what leaves goes also where nothing is drawn, as below another page', async () => {
  const switcher = (text: string) => (
    <div style={{ contentVisibility: 'hidden' }}>
      <AnimatedSizeSwitcher duration={10}>
        <p key={text}>{text}</p>
      </AnimatedSizeSwitcher>
    </div>
  );
  const { rerender, container } = await render(switcher('one'));
  await rerender(switcher('two'));
  await rerender(switcher('three'));
  await expect.poll(() => container.textContent).toBe('three');
});
