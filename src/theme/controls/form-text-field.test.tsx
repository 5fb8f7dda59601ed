/*
 * Types, deletes, pastes and taps in real fields to check what the text, the cursor and the focus
 * do. Small components play the owner of the state: one validates, one can reset the text, one
 * answers late. The cursor is checked along with the text, since writing a value back into an
 * input can move it.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { thousandsSeparatorInputFormatter as group } from '#l10n/money';
import { keyboardSigns } from '#platform/signs';
import { FormValue } from '#state/form-value';
import { regexpTextSpace, requiredText } from '#state/validators';
import { inContainer } from '../../../tests/scope';
import { FormTextField } from './form-text-field';
import { ImmutableFormTextField } from './immutable-form-text-field';
import { PasswordInput } from './password-input';
import { StringFormField } from './string-form-field';
import { digitsOnly } from './typed-text';

/**
 * Finds a field by its accessible name, which may come from a label or a hint.
 */
const field = (name: string) => page.getByRole('textbox', { name });

test('formats what is typed and goes on to the next field', async () => {
  const onChanged = vi.fn();
  await render(
    <form>
      <FormTextField
        label="Code"
        inputFormatters={[digitsOnly]}
        maxLength={4}
        textInputAction="next"
        onChanged={onChanged}
      />
      <FormTextField label="Name" />
    </form>,
  );
  await userEvent.type(field('Code'), '1a2b34{Enter}');
  await expect.element(field('Code')).toHaveValue('1234');
  // The letters a and b are filtered out and leave the text as it was, so they cause no call.
  expect(onChanged.mock.calls.flat()).toEqual(['1', '12', '123', '1234']);
  await expect.element(field('Name')).toHaveFocus();
});

test('deletes on through the marks between groups', async () => {
  await render(<FormTextField label="Amount" initialValue="1,234" inputFormatters={[group]} />);
  const input = field('Amount').element() as HTMLInputElement;
  input.focus();
  // Behind the comma of 1,234. Two Backspaces must get past the mark and take the 1 away, which
  // leaves 234 with the cursor at the start.
  input.setSelectionRange(2, 2);
  await userEvent.keyboard('{Backspace}{Backspace}');
  expect([input.value, input.selectionStart]).toEqual(['234', 0]);
  // What was written elsewhere has marks of its own, but not the key for two zeros that some keyboards have.
  await userEvent.fill(input, '1000,50');
  expect(input.value).toBe('1,000');
  // Two zeros in one insertion, as from such a key: 1,000 becomes 100,000.
  document.execCommand('insertText', false, '00');
  expect(input.value).toBe('100,000');
});

/**
 * An owner that validates each text and gives the result back as the field's value.
 */
function Name() {
  const [value, setValue] = useState<FormValue<string>>(FormValue.empty);
  return (
    <StringFormField
      label="Name"
      value={value}
      inputFormatters={[keyboardSigns]}
      onChanged={(text) => setValue(requiredText(regexpTextSpace)(text))}
    />
  );
}

test("shows what the form's state makes of the text", async () => {
  await render(<Name />, inContainer());
  const input = field('Name');
  // An empty field that nobody has touched shows no error yet.
  await expect.element(input).toBeValid();
  // The hyphen at the end makes the name invalid; taking it away makes it valid again.
  await userEvent.type(input, 'Anna-');
  await expect.element(input).toHaveAccessibleDescription('Field is invalid');
  await expect.element(input).toBeInvalid();
  await userEvent.type(input, '{Backspace}');
  await expect.element(input).toBeValid();
  await expect.element(input).toHaveValue('Anna');
});

test('the cursor stays by what is typed, also where the form has other signs or no space', async () => {
  await render(<Name />, inContainer());
  const input = field('Name').element() as HTMLInputElement;
  await userEvent.fill(input, 'Anna');
  input.setSelectionRange(0, 0);
  await userEvent.keyboard(' Œ M');
  // Four keys give five signs, as Œ is written as OE, so the cursor stands at 5, right before
  // Anna.
  expect([input.value, input.selectionStart]).toEqual([' OE MAnna', 5]);
  // The space at the start stays while typing goes on and is dropped only when the field loses the
  // focus.
  input.blur();
  await expect.element(input).toHaveValue('OE MAnna');
});

/**
 * An owner that hands back what was typed, and can also replace it from outside.
 */
function Filter() {
  const [value, setValue] = useState('100');
  return (
    <>
      <ImmutableFormTextField hint="Min" value={value} onChanged={setValue} />
      <button type="button" onClick={() => setValue('')}>
        Reset
      </button>
    </>
  );
}

test('an equal text from the owner leaves the cursor alone, another replaces the text', async () => {
  await render(<Filter />);
  const input = field('Min').element() as HTMLInputElement;
  input.focus();
  // Behind the 1 of 100: a 5 typed here gives 1500 with the cursor at 2, not at the end.
  input.setSelectionRange(1, 1);
  await userEvent.keyboard('5');
  expect([input.value, input.selectionStart]).toEqual(['1500', 2]);
  await page.getByRole('button').click();
  expect(input.value).toBe('');
});

function Slow() {
  const [value, setValue] = useState('');
  const [, setEdits] = useState(0);
  const take = (text: string) => {
    // Renders at once with the old value, while the new one arrives 30 ms later. So the field is
    // given outdated text between two letters and must not fall back to it.
    setEdits((edits) => edits + 1);
    setTimeout(() => setValue(text), 30);
  };
  return <FormTextField label="Slow" value={value} onChanged={take} />;
}

test('no letter is lost while the owner takes edits up late', async () => {
  await render(<Slow />);
  await userEvent.type(field('Slow'), 'abcdefghij');
  await expect.element(field('Slow')).toHaveValue('abcdefghij');
});

test('a password is hidden until its eye is tapped, and selected when it gets the focus', async () => {
  await render(<PasswordInput label="Password" initialValue="secret" isNewPassword />, inContainer());
  const input = document.querySelector('input')!;
  expect([input.type, input.autocomplete]).toEqual(['password', 'new-password']);
  input.focus();
  // All six letters of "secret" are selected.
  expect(input.selectionEnd! - input.selectionStart!).toBe(6);
  // Puts the cursor at the end, so that the typed s shows whether the tap on the eye moved or
  // selected anything.
  input.setSelectionRange(6, 6);
  await page.getByRole('button', { name: 'Password' }).click();
  expect(input.type).toBe('text');
  await userEvent.keyboard('s');
  expect(input.value).toBe('secrets');
});

test('a tap outside takes the focus away, unless it is to stay', async () => {
  await render(
    <>
      <FormTextField label="Leaves" />
      <p>Outside</p>
    </>,
  );
  await field('Leaves').click();
  await expect.element(field('Leaves')).toHaveFocus();
  // A bare pointerup moves no focus by itself, so it is the field's own listener that is tested.
  document.querySelector('p')!.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
  await expect.element(field('Leaves')).not.toHaveFocus();
});
