/*
 * Builds a calendar file from texts full of special signs, checks its line lengths as written,
 * then joins the folded lines to check their content.
 */
import { expect, test } from 'vitest';
import { toCalendarFile } from './calendar';

test('an event is written in UTC, its texts can add nothing to it, and no line is too long', () => {
  const file = toCalendarFile({
    title: 'Möbel, Uhren; 1\\2',
    description: `Live\nDTSTART:20000101T000000Z${' Große Auswahl'.repeat(9)}`,
    start: new Date('2027-03-05T14:30:00+01:00'),
    end: new Date('2027-03-05T18:30:00+01:00'),
  });
  const lines = file.split('\r\n');
  // Eighteen signs of four bytes and the leading space of a continued line make 73 bytes.
  expect(Math.max(...lines.map((line) => Buffer.byteLength(line)))).toBeLessThanOrEqual(75);
  const unfolded = file.replaceAll('\r\n ', '').split('\r\n');
  expect(unfolded).toContain('DTSTART:20270305T133000Z');
  expect(unfolded).toContain('DTEND:20270305T173000Z');
  expect(unfolded).toContain('SUMMARY:Möbel\\, Uhren\\; 1\\\\2');
  // The break in the description becomes a backslash and n, so its DTSTART begins no line.
  expect(unfolded.filter((line) => line.startsWith('DTSTART'))).toHaveLength(1);
  expect(unfolded.some((line) => line.startsWith('LOCATION'))).toBe(false);
});
