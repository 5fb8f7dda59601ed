import { formatsOf } from './formats';
import type { S } from './s';

const dateFormat = formatsOf(
  (language, options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(language, options),
);
const format = (date: Date, options: Intl.DateTimeFormatOptions) => dateFormat(options).format(date);

export const formatToTime = (date: Date) => format(date, { timeStyle: 'short', hourCycle: 'h23' });

/** The house sends dates as whole seconds since the epoch. */
export function fromUtcTimestamp(seconds: number): Date;
export function fromUtcTimestamp(seconds: number | undefined): Date | undefined;
export function fromUtcTimestamp(seconds: number | undefined): Date | undefined {
  return seconds === undefined ? undefined : new Date(seconds * 1000);
}

/** A day that the house names without a time is that day wherever one is. Nothing for what is no date. */
export function localDay(text: string | undefined): Date | undefined {
  const date = new Date(/^\d{4}-\d\d-\d\d$/.test(text ?? '') ? `${text}T00:00` : (text ?? ''));
  return Number.isNaN(date.getTime()) ? undefined : date;
}

export const toUtcTimestamp = (date: Date): number => Math.trunc(date.getTime() / 1000);

export const formatToSmallDate = (date: Date) =>
  format(date, { year: 'numeric', month: 'long', day: 'numeric' });

/** With the day of the week. */
export const formatToFullDate = (date: Date) =>
  format(date, { weekday: 'long', year: 'numeric', month: 'long', day: 'numeric' });

export const formatToMonth = (date: Date) => format(date, { year: 'numeric', month: '2-digit' });

export const formatToLongDate = (date: Date, s: Pick<S, 'at'>) =>
  `${formatToSmallDate(date)} ${s.at} ${formatToTime(date)}`;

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
    withHour && `${s.at} ${formatToTime(date)}`,
  ];
  return parts.filter(Boolean).join(' ');
}

/** A typed "dd/MM/yyyy" as the house wants a birth date: midnight in UTC. Anything else stays as it is. */
export function formatDateStringToIsoString(text: string): string {
  const [, day, month, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/.exec(text.trim()) ?? [];
  if (!year) return text;
  const date = new Date(0);
  date.setUTCFullYear(Number(year), Number(month) - 1, Number(day));
  const exists = date.getUTCMonth() === Number(month) - 1 && date.getUTCDate() === Number(day);
  return exists ? date.toISOString() : text;
}

const day = 86_400_000;

/**
 * The other way round; the house may or may not send milliseconds. Older records hold the midnight of the place
 * where they were typed, so the nearest day is meant.
 */
export function formatDateIsoToLocalSlashString(text: string): string {
  const time = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z$/.test(text) ? Date.parse(text) : Number.NaN;
  if (Number.isNaN(time)) return text;
  return new Date(Math.round(time / day) * day).toISOString().slice(0, 10).split('-').reverse().join('/');
}
