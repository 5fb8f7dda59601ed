import { FormValue } from '#state/form-value';
import type { TextInputFormatter } from '#theme/controls/typed-text';

export type BirthdateFormError = 'badFormat' | 'tooOld' | 'tooYoung';

/** "dd/MM/yyyy", as long as a birth date is when it has been typed. */
export const birthdateLength = 10;

export function validateBirthdate(text: string): FormValue<string, BirthdateFormError> {
  const [, day, month, year] = (/^(\d\d)\/(\d\d)\/(\d{4})$/.exec(text) ?? []).map(Number);
  const date = new Date(year!, month! - 1, day);
  const exists = date.getFullYear() === year && date.getMonth() === month! - 1 && date.getDate() === day;
  if (!exists) return FormValue.notValid(text, 'badFormat');
  const now = new Date();
  const hadBirthday = new Date(now.getFullYear(), date.getMonth(), date.getDate()) <= now;
  const age = now.getFullYear() - date.getFullYear() - (hadBirthday ? 0 : 1);
  if (age > 120) return FormValue.notValid(text, 'tooOld');
  return age < 18 ? FormValue.notValid(text, 'tooYoung') : FormValue.valid(text);
}

const digitsIn = (text: string) => text.replace(/\D/g, '');

/** Puts the slashes in as the date grows, and leaves alone who deletes. Browsers fill in "yyyy-MM-dd". */
export const dateTextFormatter: TextInputFormatter = (text, previous, isPasted) => {
  const isWhole = isPasted || digitsIn(text).length >= 8;
  if (!isWhole && text.length <= previous.length) return text;
  const dayFirst = text.replace(/^\D*(\d{4})\D+(\d\d?)\D+(\d\d?)\D*$/, '$3/$2/$1');
  // Whoever types a new day finds the zero that came with its first digit.
  const digits = digitsIn(dayFirst.replace(/(?<!\d)0?(\d\d?)(?=\D)/g, (_, part) => part.padStart(2, '0')));
  const [day, month, year] = [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4, 8)];
  return `${day}${day.length === 2 ? '/' : ''}${month}${month.length === 2 ? '/' : ''}${year}`;
};
