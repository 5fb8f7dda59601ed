import { deviceLanguage } from '#platform/languages';
import type { S } from './s';

const formats = new Map<string, Intl.DateTimeFormat>();

function format(date: Date, options: Intl.DateTimeFormatOptions): string {
  const language = deviceLanguage();
  const key = language + JSON.stringify(options);
  let found = formats.get(key);
  if (!found) {
    found = new Intl.DateTimeFormat(language, options);
    formats.set(key, found);
  }
  return found.format(date);
}

const time = (date: Date) => format(date, { timeStyle: 'short', hourCycle: 'h23' });

/** The house sends dates as whole seconds since the epoch. */
export function fromUtcTimestamp(seconds: number): Date;
export function fromUtcTimestamp(seconds: number | undefined): Date | undefined;
export function fromUtcTimestamp(seconds: number | undefined): Date | undefined {
  return seconds === undefined ? undefined : new Date(seconds * 1000);
}

export const toUtcTimestamp = (date: Date): number => Math.trunc(date.getTime() / 1000);

export const formatToSmallDate = (date: Date) =>
  format(date, { year: 'numeric', month: 'long', day: 'numeric' });

export const formatToLongDate = (date: Date, s: Pick<S, 'at'>) =>
  `${formatToSmallDate(date)} ${s.at} ${time(date)}`;

export const formatToLongDateFromInt = (seconds: number, s: Pick<S, 'at'>) =>
  formatToLongDate(fromUtcTimestamp(seconds), s);

interface LabelOptions {
  /** The month's short name. */
  concise?: boolean;
  /** "Today" and "Tomorrow" where they hold; they stand alone. */
  relative?: boolean;
  withDayName?: boolean;
  withHour?: boolean;
  withYear?: boolean;
}

export function toLabel(
  date: Date,
  s: Pick<S, 'at' | 'dateToday' | 'dateTomorrow'>,
  { concise, relative, withDayName, withHour, withYear }: LabelOptions = {},
): string {
  if (relative) {
    const now = new Date();
    const day = (later: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + later);
    if (date >= day(0) && date < day(1)) return s.dateToday;
    if (date >= day(1) && date < day(2)) return s.dateTomorrow;
  }
  const parts = [
    withDayName && format(date, { weekday: 'long' }),
    format(date, { day: 'numeric' }),
    format(date, { month: concise ? 'short' : 'long' }),
    withYear && format(date, { year: 'numeric' }),
    withHour && `${s.at} ${time(date)}`,
  ];
  return parts.filter(Boolean).join(' ');
}

/** A typed "dd/MM/yyyy" as the house wants it: local midnight in UTC. Anything else stays as it is. */
export function formatDateStringToIsoString(text: string): string {
  const [, day, month, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/.exec(text.trim()) ?? [];
  if (!year) return text;
  const date = new Date(0);
  date.setHours(0, 0, 0, 0);
  date.setFullYear(Number(year), Number(month) - 1, Number(day));
  const exists = date.getMonth() === Number(month) - 1 && date.getDate() === Number(day);
  return exists ? date.toISOString() : text;
}

/** The other way round; the house may or may not send milliseconds. */
export function formatDateIsoToLocalSlashString(text: string): string {
  const date = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z$/.test(text) ? new Date(text) : undefined;
  if (!date || Number.isNaN(date.getTime())) return text;
  const padded = (value: number, length = 2) => String(value).padStart(length, '0');
  return `${padded(date.getDate())}/${padded(date.getMonth() + 1)}/${padded(date.getFullYear(), 4)}`;
}
