/*
 * Creates accounts, proves e-mail addresses with mailed codes, and gives out session tokens.
 * Sign-up and forgotten passwords both go through mailCode, which fills the user's single mail
 * code slot, and the request that brings the code back goes through ownerOf. A later code
 * therefore replaces an earlier one, whichever of the two asked for it.
 */
import { randomInt } from 'node:crypto';
import type { House } from '../house';
import { Refusal, type Service } from '../wire/answers';
import { isGoodPassword, opens, sealed, type User } from '../world/user';

const codeLifetime = 15 * 60;

/**
 * The upper bound of randomInt is exclusive, so digits(4) draws 0 to 9999; the padding keeps the
 * length fixed, turning 42 into '0042'.
 */
export const digits = (count: number) => String(randomInt(10 ** count)).padStart(count, '0');

/** Signing up and in, and everything about passwords. */
export function authentication(house: House): Service {
  const mailCode = (user: User, text: string, link?: string) => {
    const code = digits(6);
    user.codes.mail = { code, until: house.clock.seconds + codeLifetime };
    house.outbox.send({ kind: 'mail', to: user.email, text, code, link });
  };

  // An unknown address, no code and a wrong code all get the same refusal; expiry is told only to
  // someone with the right code. The code is not used up here, so callers must clear it.
  const ownerOf = (user: User | undefined, code: unknown) => {
    const sent = user?.codes.mail;
    if (!user || !sent || sent.code !== code) throw new Refusal(400, 'sign.up.error.invalid.code');
    if (sent.until < house.clock.seconds) throw new Refusal(400, 'sign.up.error.expired.code');
    return user;
  };

  return {
    'GET /requires-captcha': () => ({ required: house.captcha.required }),

    'POST /sign-up': ({ body: { email, password, captchaToken } }) => {
      // Uses up the token when one is required, so a sign-up refused further down needs a new one.
      house.captcha.check(captchaToken);
      if (typeof email !== 'string' || !/^[^@\s]+@[^@\s]+$/.test(email))
        throw new Refusal(400, 'sign.up.error.invalid.email');
      const known = house.people.byEmail(email);
      if (known?.confirmed) throw new Refusal(400, 'sign.up.error.invalid.user');
      if (!isGoodPassword(password)) throw new Refusal(400, 'password.error.invalid');
      // An unconfirmed account is taken up again instead of being added twice; its password
      // becomes the one given last.
      const user = known ?? house.people.add(house.nextId(), email, password);
      user.password = sealed(password);
      mailCode(user, 'Your code to confirm your e-mail address');
      return {};
    },
    'POST /confirm-with-code': ({ body: { email, code } }) => {
      const user = ownerOf(house.people.byEmail(email), code);
      user.codes.mail = undefined;
      user.confirmed = true;
      return house.session.tokensFor(user);
    },

    'POST /sign-in': ({ body: { email, password } }) => {
      const user = house.people.byEmail(email);
      if (!user?.confirmed) throw new Refusal(400, 'user.error.not.found');
      if (!opens(password, user.password)) throw new Refusal(400, 'password.error.mismatch');
      return house.session.tokensFor(user);
    },
    'GET /refresh': ({ request }) => {
      const user = house.session.bearer(request, 'refresh');
      if (!user) throw new Refusal(400, 'refresh.error.revoked.token');
      return { accessToken: house.session.issue(user, 'access') };
    },

    'POST /change-password': ({ request, body: { oldPassword, newPassword } }) => {
      const user = house.session.member(request);
      if (!opens(oldPassword, user.password)) throw new Refusal(400, 'password.error.mismatch');
      if (!isGoodPassword(newPassword)) throw new Refusal(400, 'password.error.invalid');
      user.password = sealed(newPassword);
      return {};
    },
    'POST /forgot-password': ({ body: { email } }) => {
      const user = house.people.byEmail(email);
      if (user) {
        const link = `/auth/reset-password?email=${encodeURIComponent(user.email)}`;
        mailCode(user, 'Your code to choose a new password', link);
      }
      // The answer is the same for an unknown address, so it does not tell whether an account
      // exists.
      return {};
    },
    'POST /reset-password': ({ body: { email, code, password } }) => {
      const user = ownerOf(house.people.byEmail(email), code);
      if (!isGoodPassword(password)) throw new Refusal(400, 'password.error.invalid');
      // Cleared only after the password has passed, so a refused password can be corrected with
      // the same code.
      user.codes.mail = undefined;
      user.password = sealed(password);
      user.confirmed = true;
      user.generation.refresh++;
      return {};
    },
  };
}
