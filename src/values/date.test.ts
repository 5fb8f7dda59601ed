/*
 * Reads days through the registry, as a model's field would, and checks their parsing, order and
 * refusals.
 */
import { expect, test } from 'vitest';
import { Date as Day, date } from './date';
import { read } from './registry';

const day = (text: unknown) => read({ strictEnums: false }, date, text);

// With a zone the day is the one in UTC: 23:30 at -02:00 is 01:30 on the 8th. Day 42 of January
// runs on to 11 February.
test.each([
  ['2024-03-07', '2024-03-07'],
  ['20240307', '2024-03-07'],
  ['2024-03-07T10:00:00', '2024-03-07'],
  ['2024-03-07T23:30:00-02:00', '2024-03-08'],
  ['2024-01-42', '2024-02-11'],
  ['0987-03-07', '987-03-07'],
])('%s is the day %s', (text, expected) => {
  expect(String(day(text))).toBe(expected);
});

test('orders days and refuses what is none', () => {
  expect(new Day(2023, 12, 31).compareTo(new Day(2024, 1, 1))).toBeLessThan(0);
  expect(day('2024-03-07').equals(new Day(2024, 3, 7))).toBe(true);
  expect(() => day('2024-3-7')).toThrow('Invalid date format');
  expect(() => day(20240307)).toThrow('Date');
});
