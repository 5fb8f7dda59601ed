/*
 * Checks the field patterns by themselves, then the functions that trim a typed text and turn it
 * into a valid or a refused form value. The table pairs a pattern with texts it must match and
 * texts it must not. The second test covers fields, then passwords.
 */
import { expect, test } from 'vitest';
import {
  optionalText,
  regexCompoundName,
  regexpCity,
  regexpCVV,
  regexpEmail,
  regexpTextSpace,
  regexpTextSpaceDigits,
  regexpZipCode,
  requiredText,
  specialCharHint,
  validatePassword,
} from './validators';

// The patterns see raw text here, so a zip code of one space passes; it is the trimming in
// optionalText that makes such a field empty.
test.each([
  [regexpEmail, ["o'neil+a@house", 'a@b-c.example'], ['a@-house.example', 'a b@house.example', 'a@']],
  [regexpTextSpace, ['Noël', ''], ['Jean-Luc']],
  [regexCompoundName, ['Jean-Luc', "O'Neil, Jr."], ['J0hn']],
  [regexpCity, ['Saint-Denis'], ['Évreux']],
  [regexpZipCode, [' '], ['']],
  [regexpTextSpaceDigits, ['12 bis, rue du Bac (2º) & co'], ['a@b']],
  [regexpCVV, ['123', '1234'], ['12', '12345', '12a']],
])('%s', (pattern, good, bad) => {
  expect(good.filter((text) => !pattern.test(text))).toEqual([]);
  expect(bad.filter((text) => pattern.test(text))).toEqual([]);
});

test('fields', () => {
  expect(requiredText(regexpCity)(' ')).toMatchObject({ kind: 'notValid', error: { type: 'empty' } });
  expect(requiredText(regexpCity)('Paris ')).toEqual({ kind: 'valid', value: 'Paris' });
  expect(optionalText(regexpCity)('')).toEqual({ kind: 'valid', value: '' });
  expect(optionalText(regexpCity)('4')).toMatchObject({ kind: 'notValid', error: { type: 'badFormat' } });
  expect(validatePassword('Abcdefg1!')).toEqual({ kind: 'valid', value: 'Abcdefg1!' });
  // Broken rules come in the order of passwordRules: eight small letters meet lowercase and
  // length, which leaves these three.
  expect(validatePassword('abcdefgh')).toMatchObject({ error: ['specialChar', 'uppercase', 'digits'] });
  expect(validatePassword('Marteau_28')).toMatchObject({ error: ['specialChar'] });
  expect(specialCharHint(['specialChar'], { specialChar: 'Special' })).toMatch(/^Special: ! @ .* < >$/);
  expect(specialCharHint(['specialChar', 'digits'], { specialChar: 'Special' })).toBeUndefined();
});
