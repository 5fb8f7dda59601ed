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

/** Puts the slashes in while somebody types; browsers fill birth dates in as "yyyy-MM-dd". */
export const dateTextFormatter: TextInputFormatter = (text, previous) => {
  if (text.length <= previous.length) return text;
  const filled = text.replace(/^(\d{4})-(\d\d)-(\d\d)$/, '$3/$2/$1');
  const digits = filled.replace(/(?<!\d)(\d)\//g, '0$1').replace(/\D/g, '');
  const [day, month, year] = [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4, 8)];
  return `${day}${day.length === 2 ? '/' : ''}${month}${month.length === 2 ? '/' : ''}${year}`;
};
