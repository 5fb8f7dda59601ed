import { FormValue, textOf } from './form-value';
import { passwordIn } from './typed-password';

const specialChars = '!@#$%^&*(),.?":{}|<>';

export const regexpEmail =
  /^[a-zA-Z0-9.!#$%&'*+/=?^_`{|}~-]+@[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,253}[a-zA-Z0-9])?(?:\.[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,253}[a-zA-Z0-9])?)*$/;
export const regexpCorrectLength = /.{8,}/;
export const regexpUppercase = /[A-Z]/;
export const regexpLowercase = /[a-z]/;
export const regexpSpecialChar = new RegExp(`[${specialChars}]`);
export const regexpDigits = /[0-9]/;
export const regexpTextSpace = /^[a-z A-Z À-Ö Ø-ö ø-ÿ]*$/;
export const regexCompoundName = /^[a-z A-Z À-Ö Ø-ö ø-ÿ ,.'-]*$/;
export const regexpCity = /^[a-z A-Z-]*$/;
export const regexpZipCode = /^.+$/;
export const regexpTextSpaceDigits = /^[a-z A-Z 0-9 À-Ö Ø-ö ø-ÿ _.,'-/()º°ª&]*$/;
export const regexpCVV = /^[0-9]{3,4}$/;

/** A field that must be filled in. */
export const requiredText =
  (pattern: RegExp) =>
  (text: string): FormValue<string> => {
    const field = optionalText(pattern)(text);
    return textOf(field) === '' ? FormValue.notValid('', { type: 'empty' }) : field;
  };

/** Without the spaces around it: many keyboards put one after each word. */
export const optionalText =
  (pattern: RegExp) =>
  (typed: string): FormValue<string> => {
    const text = typed.trim();
    return text === '' || pattern.test(text)
      ? FormValue.valid(text)
      : FormValue.notValid(text, { type: 'badFormat' });
  };

const passwordRules = {
  specialChar: regexpSpecialChar,
  lowercase: regexpLowercase,
  uppercase: regexpUppercase,
  digits: regexpDigits,
  length: regexpCorrectLength,
};

/** The same for the phone, which suggests passwords. */
export const passwordRulesForPhones =
  'minlength: 8; required: lower; required: upper; required: digit; required: [!@#$%^&*(),.?:{}|<>]';

export type PasswordRule = keyof typeof passwordRules;

/** A password that breaks rules comes with all of them. */
export function validatePassword(text: string): FormValue<string, PasswordRule[]> {
  const password = passwordIn(text);
  const broken = (Object.keys(passwordRules) as PasswordRule[]).filter(
    (rule) => !passwordRules[rule].test(password),
  );
  return broken.length > 0 ? FormValue.notValid(text, broken) : FormValue.valid(text);
}

/** Lists the special characters for whoever lacks nothing else: an underscore looks like one, too. */
export const specialCharHint = (broken: readonly PasswordRule[], s: { specialChar: string }) =>
  broken.join() === 'specialChar' ? `${s.specialChar}: ${[...specialChars].join(' ')}` : undefined;
