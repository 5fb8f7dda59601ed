/*
 * Feeds made-up tokens to `UserClaims` and `decodePayload` and checks what is read, what counts as
 * equal and how each refusal is worded.
 */
import { expect, test } from 'vitest';
import { decodePayload, UserClaims } from './user-claims';

/**
 * Header and signature can be plain words, as only the payload is decoded.
 */
const token = (payload: unknown) =>
  `header.${Buffer.from(JSON.stringify(payload)).toString('base64url')}.signature`;
const user = { sub: 42, email: 'a@b.c', method: 'email' };

test('reads the user from the payload', () => {
  // The "ë" takes two bytes in UTF-8, and three tildes always put a "-" into base64url, so both
  // decoding steps are put to work.
  const claims = UserClaims.fromToken(token({ ...user, custom: { firstName: 'Zoë ~~~' } }));
  expect(claims).toMatchObject({ sub: 42, method: 'email', custom: { firstName: 'Zoë ~~~' } });
  expect(claims.custom?.lastName).toBeUndefined();
  const plain = UserClaims.fromToken(token({ ...user, custom: null }));
  expect(plain.custom).toBeUndefined();
  // Custom claims don't count for equality.
  expect(plain.equals(claims)).toBe(true);
});

test.each([
  [{ ...user, method: 'google' }, 'Unknown SignInMethod: google'],
  [{ ...user, sub: '42' }, 'sub'],
  [{ sub: 42, method: 'apple' }, 'email'],
  [{ ...user, custom: { lastName: 7 } }, 'lastName'],
  [{ ...user, custom: 'none' }, 'no object'],
  [[user], 'Invalid payload'],
])('refuses %j', (payload, message) => {
  expect(() => UserClaims.fromToken(token(payload))).toThrow(message);
});

test('refuses what is no token', () => {
  expect(() => decodePayload('one.two')).toThrow('Invalid token');
  expect(() => decodePayload('one.{}.three')).toThrow('Invalid payload');
});
