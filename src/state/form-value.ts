/** What a field of a form holds. */
export type FormValue<T, E = FormFieldCommonError> =
  | { readonly kind: 'empty' }
  | { readonly kind: 'valid'; readonly value: T }
  | { readonly kind: 'notValid'; readonly value: T; readonly error: E };

/**
 * Shares its name with the type, so one import brings both. `empty` is a single shared object,
 * while the other two build a new object on each call.
 */
export const FormValue = {
  empty: { kind: 'empty' },
  valid: <T>(value: T) => ({ kind: 'valid', value }) as const,
  notValid: <T, E>(value: T, error: E) => ({ kind: 'notValid', value, error }) as const,
} as const;

export const isValid = <T, E>(field: FormValue<T, E>) => field.kind === 'valid';

/** For forms that have been validated already. */
export function tryGetValue<T, E>(field: FormValue<T, E>): T {
  // A `notValid` field throws as well, although it holds a value.
  if (field.kind !== 'valid') throw new Error('Not in valid state');
  return field.value;
}

/**
 * An invalid value gives undefined just like an empty field; `textOf` is the way to get at what
 * was typed.
 */
export const tryGetValueOrNull = <T, E>(field: FormValue<T, E>): T | undefined =>
  field.kind === 'valid' ? field.value : undefined;

/** As it was typed. */
export const textOf = <E>(field: FormValue<string, E>) => (field.kind === 'empty' ? '' : field.value);

/**
 * Only `custom` brings its own text; the other types are turned into one by `messageOf`.
 */
export type FormFieldCommonError =
  | { readonly type: 'empty' | 'tooShort' | 'tooLong' | 'badFormat' | 'overCoverage' }
  | { readonly type: 'custom'; readonly customMessage: string };

interface Texts {
  errorEmpty: string;
  errorTooShort: string;
  errorTooLong: string;
  errorBadFormat: string;
  overYourCoverage: string;
}

/** The text below the field. */
export function messageOf(error: FormFieldCommonError, s: Texts): string {
  // There is no default branch, so under strict null checks a new error type without a case here
  // fails to compile, because the function must return a string.
  switch (error.type) {
    case 'empty':
      return s.errorEmpty;
    case 'tooShort':
      return s.errorTooShort;
    case 'tooLong':
      return s.errorTooLong;
    case 'badFormat':
      return s.errorBadFormat;
    case 'overCoverage':
      return s.overYourCoverage;
    case 'custom':
      return error.customMessage;
  }
}
