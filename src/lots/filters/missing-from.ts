import { Choice } from '#theme/filters/choice';
import { equals } from '#values/equality';

/** What is selected although nothing was found for it any more: it has to stay in sight to be taken back. */
export function missingFrom<T>(offered: readonly Choice<T>[], selected: readonly T[]): Choice<T>[] {
  const values = offered.flatMap(({ descendents }) => descendents).map(({ value }) => value);
  return selected.filter((one) => !values.some((value) => equals(value, one))).map((one) => new Choice(one));
}
