/*
 * Checks the birth date field and the notifier behind the personal form. The date tests cover the
 * age limits and how text is reshaped while it is typed, pasted or deleted. The notifier tests
 * walk through its states in the order a user would, from typing to the attributes that are sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateTextFormatter, validateBirthdate } from './birthdate';
import { isValidStep2, PersonalInformationsNotifier } from './personal-informations';

// Months count from 0, so today is 10 March 2026 at noon. The age limits below depend on it.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 10, 12) }));
afterEach(() => void vi.useRealTimers());

// Turning 18 today is old enough, one day later is not. Born on 11/03/1905 one is still 120, born
// on 10/03/1905 already 121 and too old. The last three fail on a 13th month, on 29 February
// outside a leap year and on missing zeros.
test.each([
  ['10/03/2008', undefined],
  ['11/03/2008', 'tooYoung'],
  ['11/03/1905', undefined],
  ['10/03/1905', 'tooOld'],
  ['31/13/1990', 'badFormat'],
  ['29/02/1999', 'badFormat'],
  ['5/3/1990', 'badFormat'],
])('the birth date %s', (text, error) => {
  const field = validateBirthdate(text);
  expect(field.kind === 'notValid' ? field.error : undefined).toBe(error);
});

test.each([
  [
    'typed digit by digit',
    '05111980',
    ['0', '05/', '05/1', '05/11/', '05/11/1', '05/11/19', '05/11/198', '05/11/1980'],
  ],
  ['typed with signs of one’s own', '5.3/', ['5', '05/', '05/3', '05/03/']],
])('a date %s', (_, keys, shown) => {
  const texts: string[] = [''];
  // Each key is added to what the formatter last returned, as in a real field, so the slashes it
  // inserts are part of the next input.
  for (const key of keys) texts.push(dateTextFormatter(texts.at(-1)! + key, texts.at(-1)!));
  expect(texts.slice(1)).toEqual(shown);
});

test('a date that is filled in, pasted or partly deleted', () => {
  expect(dateTextFormatter('1980-11-05', '')).toBe('05/11/1980');
  expect(dateTextFormatter('05111980', '10/03/1990')).toBe('05/11/1980');
  expect(dateTextFormatter('5.11.1980', '10/03/1990', true)).toBe('05/11/1980');
  expect(dateTextFormatter('0511/1980', '05/11/1980')).toBe('05/11/1980');
  expect(dateTextFormatter('0/11/1980', '05/11/1980')).toBe('0/11/1980');
  expect(dateTextFormatter('1/11/1980', '/11/1980')).toBe('01/11/1980');
  expect(dateTextFormatter('012/11/1980', '01/11/1980')).toBe('12/11/1980');
  expect(dateTextFormatter('05/11/19801', '05/11/1980')).toBe('05/11/1980');
  // A deleted slash must stay deleted, or backspace could not get past it; the next digit brings
  // it back.
  expect(dateTextFormatter('05', '05/')).toBe('05');
  expect(dateTextFormatter('051', '05')).toBe('05/1');
});

test('another kind of account empties the names and keeps the consents', () => {
  const notifier = new PersonalInformationsNotifier();
  notifier.updatePersonalForm({ acceptsBriselNewsletter: true });
  notifier.updatePersonalForm({ firstname: 'Anne-Marie', lastname: 'Zoé', birthdate: '05/11/1980' });
  // The first update already made the account personal, so this choice changes nothing and the
  // names stay.
  notifier.chooseUserKind('personal');
  expect(isValidStep2(notifier.state)).toBe(true);
  notifier.validatePersonalForm();
  // Editing after validation turns the record into a form again. The digit breaks the last name,
  // while the first name and the date remain valid.
  notifier.updatePersonalForm({ lastname: 'O2' });
  expect(isValidStep2(notifier.state)).toBe(false);
  notifier.updatePersonalForm({ acceptsPartnerNewsletter: true });
  notifier.chooseUserKind('professional');
  expect(notifier.state).toMatchObject({
    userKind: 'professional',
    firstname: { kind: 'empty' },
    acceptsPartnerNewsletter: true,
  });
});

test.each([undefined, ''])('names that Apple has not told (%j) are no empty ones', (name) => {
  const notifier = new PersonalInformationsNotifier();
  notifier.setAppleUserForm({ firstname: name, lastname: name });
  notifier.updatePersonalForm({ birthdate: '05/11/1980' });
  notifier.validatePersonalForm();
  expect(notifier.getFormUserAttributes()).toMatchObject({ firstname: '*', lastname: '*' });
});
