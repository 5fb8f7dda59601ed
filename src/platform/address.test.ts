/*
 * Passes texts that hold more than a number or a recipient to the address builders and compares
 * the whole result.
 */
import { expect, test } from 'vitest';
import { mailAddress, phoneAddress } from './address';

test('what the house sends adds nothing to a call or a letter', () => {
  expect(phoneAddress(' +33 1.45-55;ext=9')).toBe('tel:+33145559');
  expect(phoneAddress('(+33) (0)1 45 55')).toBe('tel:+3314555');
  // The plus follows a digit, so it marks no international number and is dropped.
  expect(phoneAddress('01 45 55,,+9')).toBe('tel:0145559');
  expect(mailAddress('Ventes <a+b@castel.example>, other@example.test')).toBe('mailto:a%2Bb@castel.example');
  expect(mailAddress('a@castel.example?bcc=b@example.test&body=x')).toBe(
    'mailto:a@castel.example%3Fbcc%3Db@example.test%26body%3Dx',
  );
});
