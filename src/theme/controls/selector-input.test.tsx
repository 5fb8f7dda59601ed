/*
 * Plays the owner of a selector in a real browser, picks from its list and checks when the field
 * follows the owner and when it keeps the pick.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { VantorelSelectorInput } from './selector-input';

const cards = new Map([
  ['Visa', { id: 1 }],
  ['Master', { id: 2 }],
]);

test('offers the items and follows its owner', async () => {
  const onChanged = vi.fn();
  const selector = (id: number) => (
    <VantorelSelectorInput hint="Card" items={cards} initialValue={{ id }} onChanged={onChanged} />
  );
  // No card has the id 9, so the hint stands in for a choice.
  const { rerender } = await render(selector(9));
  const input = page.getByRole('combobox', { name: 'Card' });
  await expect.element(input).toHaveDisplayValue('Card');
  const pickVisa = async () => {
    await input.click();
    await page.getByRole('option', { name: 'Visa' }).click();
  };
  await pickVisa();
  expect(onChanged).toHaveBeenCalledExactlyOnceWith({ id: 1 });
  // A new object, but equal to the one given before: the pick stays.
  await rerender(selector(9));
  await expect.element(input).toHaveDisplayValue('Visa');
  // Visa is already selected, and picking it again still reports.
  await pickVisa();
  expect(onChanged).toHaveBeenCalledTimes(2);
  await rerender(selector(2));
  await expect.element(input).toHaveDisplayValue('Master');
});
