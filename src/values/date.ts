import { instantOf } from './instant';
import { misfit, type Type } from './type';

/** A day of the calendar, without a time and in no zone. */
// biome-ignore lint/suspicious/noShadowRestrictedNames: a file that imports it means the day
export class Date {
  constructor(
    readonly year: number,
    readonly month: number,
    readonly day: number,
  ) {}

  compareTo(other: Date): number {
    return this.year - other.year || this.month - other.month || this.day - other.day;
  }

  equals(other: unknown): boolean {
    return other instanceof Date && this.compareTo(other) === 0;
  }

  toString(): string {
    return [this.year, ...[this.month, this.day].map((part) => String(part).padStart(2, '0'))].join('-');
  }
}

export const date: Type<Date> = {
  label: 'Date',
  read(json) {
    if (typeof json !== 'string') return misfit('Date', json);
    const instant = instantOf(json, 'UTC');
    return new Date(instant.getUTCFullYear(), instant.getUTCMonth() + 1, instant.getUTCDate());
  },
  write: String,
};
