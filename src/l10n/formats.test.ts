/*
 * Checks the date and money functions against exact strings, most of them in English and some in
 * each of the six languages. The spoken language, the time zone and the clock are global, so the
 * hooks set the first two before each test and undo the stubs afterwards. The amount field is
 * tested as a function of the new text and the one before it, which is all the state it has.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Language, speak } from '#platform/languages';
import {
  formatDateIsoToLocalSlashString,
  formatDateStringToIsoString,
  formatToLongDate,
  toLabel,
  toUtcTimestamp,
} from './dates';
import {
  digitsOfAmount,
  estimatesToString,
  formatMoney,
  getCurrencySymbol,
  thousandsSeparatorInputFormatter as group,
} from './money';

/**
 * `Intl` puts no-break spaces, wide or narrow, into amounts. Plain ones let the tables below be
 * typed and read normally.
 */
const plain = (text: string | undefined) => text?.replace(/[\u00a0\u202f]/g, ' ');
/**
 * Fixed English words replace the catalogue, which is why "at" appears in the rows of every
 * language.
 */
const s = { at: 'at', dateToday: 'Today', dateTomorrow: 'Tomorrow' };

beforeEach(() => {
  speak('en');
  // The calendar test needs a zone whose clocks change on 31 October 2027.
  vi.stubEnv('TZ', 'Europe/Paris');
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

// "$" is shared by several currencies, so CAD carries its code. Dates keep the order day, month,
// year in every row because `toLabel` formats each part alone and joins them.
test.each<[Language, string, string, string, string]>([
  ['en', '1,000 - 1,500€', '€1,500', '$(CAD)20', '5 March 2027 at 09:05'],
  ['fr', '1 000 - 1 500€', '1 500 €', '20 $(CAD)', '5 mars 2027 at 09:05'],
  ['de', '1.000 - 1.500€', '1.500 €', '20 $(CAD)', '5 März 2027 at 09:05'],
  ['es', '1.000 - 1.500€', '1.500 €', '20 $(CAD)', '5 marzo 2027 at 9:05'],
  ['it', '1.000 - 1.500€', '1.500 €', '20 $(CAD)', '5 marzo 2027 at 09:05'],
  ['zh', '1,000 - 1,500€', '€1,500', '$(CAD)20', '5日 三月 2027年 at 09:05'],
])('money and dates in %s', (language, estimates, euros, dollars, date) => {
  speak(language);
  expect(plain(estimatesToString(1000, 1500, 'EUR'))).toBe(estimates);
  expect(plain(formatMoney(1500))).toBe(euros);
  expect(plain(formatMoney(20, 'CAD'))).toBe(dollars);
  expect(toLabel(new Date(2027, 2, 5, 9, 5), s, { withYear: true, withHour: true })).toBe(date);
});

test('estimates and symbols that are missing or odd', () => {
  expect(estimatesToString(0, 1200)).toBe('1,200€');
  expect(estimatesToString(0, undefined)).toBeUndefined();
  // "points" is no three-letter code, so it is formatted as XXX, whose sign "¤" makes the function
  // return the given name. An empty code counts as EUR.
  expect(['USD', 'GBP', 'AUD', 'CHF', 'points', ''].map(getCurrencySymbol)).toEqual([
    '$',
    '£',
    '$(AUD)',
    'CHF',
    'points',
    '€',
  ]);
});

test('an amount field groups what is typed and refuses what it could not keep exactly', () => {
  expect(group('12a3456', '')).toBe('123,456');
  expect(group('abc', '1')).toBe('');
  expect(group('999,999,999,999,999', '')).toBe('999,999,999,999,999');
  // The sixteenth digit reaches the limit of 10 to the power of 15, so the previous text stays.
  expect(group('999,999,999,999,9991', '999,999,999,999,999')).toBe('999,999,999,999,999');
});

test.each([
  ['100.50', '100.50', 100],
  ['100,50', '100,50', 100],
  ['100,00 €', '100,00', 100],
  ['1 500,00 €', '1,500,00', 1500],
  ['€1,500.5', '1,500.5', 1500],
  ['1,500', '1,500', 1500],
  ['1.500', '1,500', 1500],
  ['.5', '0.5', 0],
])('an amount is whole, typed or pasted: %s', (text, shown, amount) => {
  // Replays the typing letter by letter, feeding each result back as the previous text, since a
  // mark is judged by what stood there before.
  const typed = [...text].reduce((before, letter) => group(before + letter, before), '');
  expect(typed).toBe(shown);
  expect(Number(digitsOfAmount(typed))).toBe(amount);
  // A pasted text is read by itself, so what the field held makes no difference, and the cents are
  // dropped.
  for (const before of ['', '1,500', '100,000']) {
    expect(group(text, before, true)).toBe(amount.toLocaleString('en'));
  }
});

test('the marks of an amount field are its own while only digits come or go', () => {
  expect(group('1,50', '1,500')).toBe('150');
  // Deleting the end took a mark along, but the old text had no cents, so the remaining comma is
  // still a grouping mark.
  expect(group('1,23', '1,234,567')).toBe('123');
  expect(group('1,5000', '1,500')).toBe('15,000');
  expect(group('100.5', '100.50')).toBe('100.5');
  expect(group('1,50.50', '1,500.50')).toBe('150.50');
  // The same text as in the first case, but pasted: a comma with two digits behind it begins
  // cents, which leaves 1.
  expect(group('1,50', '1,500', true)).toBe('1');
});

test('what stands behind the decimal mark never joins the amount', () => {
  // Deleting the point leaves "1,50050". It still begins with the old whole part "1,500", so that
  // part is kept instead of 150,050.
  expect(group('1,50050', '1,500.50')).toBe('1,500');
  expect(group('1000', '100.50')).toBe('100');
  expect(group('100.5.0', '100.50')).toBe('100.50');
  expect(group('0.505', '0.50')).toBe('0.50');
  expect(group('1,500.500', '1,500.50')).toBe('1,500.50');
  // Three digits behind the second comma turn supposed cents into a group, so the amount grows to
  // 1,500,000.
  expect(group('1,500,000', '1,500,00')).toBe('1,500,000');
  expect(['1,500.125', '1500.125', 'It is 1500.50.'].map((text) => group(text, '', true))).toEqual([
    '1,500',
    '1,500',
    '1,500',
  ]);
  speak('de');
  expect(group('1.500,500', '1.500,50')).toBe('1.500,50');
  expect(group('1.500.000', '1.500.00')).toBe('1.500.000');
});

test('tomorrow is the next day of the calendar, however long today is', () => {
  vi.useFakeTimers();
  // The clocks go back during this day.
  vi.setSystemTime(new Date(2027, 9, 31, 0, 30));
  // This day lasts 25 hours. Counting 24 from midnight would end it at 23:00 and call this time
  // tomorrow.
  expect(toLabel(new Date(2027, 9, 31, 23, 59), s, { relative: true })).toBe('Today');
  expect(toLabel(new Date(2027, 10, 1, 8), s, { relative: true, withHour: true })).toBe('Tomorrow');
  expect(toLabel(new Date(2027, 10, 2), s, { relative: true, withDayName: true })).toBe('Tuesday 2 November');
  expect(toLabel(new Date(2027, 9, 30), s, { relative: true, concise: true })).toBe('30 Oct');
});

test('a birth date is the same day everywhere, also where it was sent as a local midnight', () => {
  expect(formatDateStringToIsoString('05/03/1980')).toBe('1980-03-05T00:00:00.000Z');
  // Midnight in UTC, midnight one hour ahead of it and midnight ten hours behind it all round to 5
  // March.
  for (const stored of ['1980-03-05T00:00:00.000Z', '1980-03-04T23:00:00Z', '1980-03-05T10:00:00Z']) {
    expect(formatDateIsoToLocalSlashString(stored)).toBe('05/03/1980');
  }
  // 31 February would roll over into March, so the date fails the check and the text comes back as
  // typed.
  expect(['31/02/1980', '5 March', ''].map(formatDateStringToIsoString)).toEqual([
    '31/02/1980',
    '5 March',
    '',
  ]);
  expect(formatDateIsoToLocalSlashString('1980-03-04')).toBe('1980-03-04');
  expect(toUtcTimestamp(new Date(1999))).toBe(1);
  expect(formatToLongDate(new Date(2027, 2, 5, 18), s)).toBe('March 5, 2027 at 18:00');
});
