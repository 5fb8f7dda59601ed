/*
 * Splits a date text with one pattern and fills a `Date` from its parts, in UTC or local time.
 */
import { FormatError } from './failures';

const iso =
  /^([+-]?\d{4,6})-?(\d\d)-?(\d\d)(?:[ T](\d\d)(?::?(\d\d)(?::?(\d\d)(?:[.,](\d+))?)?)?(?: ?([zZ])| ?([+-])(\d\d)(?::?(\d\d))?)?)?$/;

/** The instant of an ISO-8601 text. Without a zone it is local time, unless told otherwise. */
export function instantOf(text: string, zone: 'local' | 'UTC' = 'local'): Date {
  const parts = iso.exec(text);
  if (!parts) throw new FormatError('Invalid date format', text);
  const [
    ,
    year,
    month,
    day,
    hour = 0,
    minute = 0,
    second = 0,
    fraction = '',
    utc,
    sign,
    zoneHour,
    zoneMinute,
  ] = parts;
  const instant = new Date(0);
  // Cut or padded to three digits: "5" is 500 ms, "123456" is 123 ms.
  const millisecond = Number(fraction.slice(0, 3).padEnd(3, '0'));
  if (utc || sign || zone === 'UTC') {
    // Minutes ahead of UTC: -02:00 gives -120, and subtracting that below moves 23:30 to 01:30 the
    // next day.
    const ahead = Number(`${sign ?? '+'}1`) * (Number(zoneHour ?? 0) * 60 + Number(zoneMinute ?? 0));
    // Setters take years below 100 literally, where `Date.UTC` would add 1900.
    instant.setUTCFullYear(Number(year), Number(month) - 1, Number(day));
    instant.setUTCHours(Number(hour), Number(minute) - ahead, Number(second), millisecond);
  } else {
    instant.setFullYear(Number(year), Number(month) - 1, Number(day));
    instant.setHours(Number(hour), Number(minute), Number(second), millisecond);
  }
  return instant;
}
