import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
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
  const { rerender } = await render(selector(9));
  const input = page.getByRole('combobox', { name: 'Card' });
  await expect.element(input).toHaveDisplayValue('Card');
  await userEvent.selectOptions(input, 'Visa');
  expect(onChanged).toHaveBeenCalledExactlyOnceWith({ id: 1 });
  await rerender(selector(9));
  await expect.element(input).toHaveDisplayValue('Visa');
  await input.click();
  await page.getByRole('option', { name: 'Visa' }).click();
  expect(onChanged).toHaveBeenCalledTimes(2);
  await rerender(selector(2));
  await expect.element(input).toHaveDisplayValue('Master');
});
