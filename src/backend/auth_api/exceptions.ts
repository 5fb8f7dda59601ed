/*
 * Turns the reasons that the authentication back end gives for a refusal into exception classes
 * that callers can tell apart. AuthApiInterceptor takes messageCode from the body of a failed
 * answer, looks it up in the refusals table and throws a new exception of the matching class. A
 * code that is not in the table leaves the failure as it was, unless the status is 500, which has
 * an exception of its own.
 */
import type { HttpFailure, Interceptor } from '#platform/http';

/** A refusal that the authentication service gives a reason for. */
export class AuthException extends Error {
  /**
   * The inherited method would print the name property, which is still "Error" here. Subclasses
   * share this one, so a ForbiddenSignUpException prints as "AuthException: Forbidden to sign up".
   */
  override toString() {
    return `AuthException: ${this.message}`;
  }
}

/**
 * The message field is set after the Error constructor has run, so it replaces a message passed to
 * the constructor. The same holds for the other subclasses that fix their message this way.
 */
export class ForbiddenSignUpException extends AuthException {
  override message = 'Forbidden to sign up';
}

export class ExpiredSignUpCodeException extends AuthException {
  override message = 'Expired code';
}

export class InvalidSignUpCodeException extends AuthException {
  override message = 'Invalid code';
}

/**
 * Three codes lead here: sign.up.error.mail.apple, sign.up.error.invalid.user and
 * user.error.invalid. Who catches it cannot tell them apart.
 */
export class InvalidUserException extends AuthException {
  override message = 'Invalid user';
}

export class InvalidEmailException extends AuthException {
  override message = 'Invalid email';
}

export class ForbiddenSignInException extends AuthException {
  override message = 'Forbidden to sign in';
}

export class ForbiddenForgotPasswordMailException extends AuthException {
  override message = 'Forbidden to send forgot password mail';
}

export class InvalidPasswordException extends AuthException {
  override message = 'Invalid password';
}

export class PasswordMismatchException extends AuthException {
  override message = 'Passwords do not match';
}

export class AppleInactiveUserException extends AuthException {
  override message = 'Apple user is inactive';
}

export class RevokedTokenException extends AuthException {
  override message = 'Token was revoked';
}

export class InactiveUserException extends AuthException {
  override message = 'User is inactive';
}

export class UserNotFoundException extends AuthException {
  override message = 'User not found';
}

export class SignInPasswordEmptyException extends AuthException {
  override message = 'Password is empty';
}

/**
 * Sets no message of its own, so that the table can pass one in: an invalid and an expired captcha
 * share this class and differ only in their text.
 */
export class InvalidCaptchaException extends AuthException {}

export class DefaultInternalServerErrorException extends AuthException {
  override message = 'Internal Server Error';
}

/**
 * Holds functions rather than finished exceptions, so that each refusal gets a new object with the
 * stack of its own throw.
 */
const refusals: Record<string, () => AuthException> = {
  'sign.up.error.forbidden': () => new ForbiddenSignUpException(),
  'sign.up.error.expired.code': () => new ExpiredSignUpCodeException(),
  'sign.up.error.invalid.code': () => new InvalidSignUpCodeException(),
  'sign.up.error.mail.apple': () => new InvalidUserException(),
  'sign.up.error.invalid.user': () => new InvalidUserException(),
  'sign.up.error.invalid.email': () => new InvalidEmailException(),
  'sign.in.error.forbidden': () => new ForbiddenSignInException(),
  'forgot.password.error.forbidden': () => new ForbiddenForgotPasswordMailException(),
  'password.error.invalid': () => new InvalidPasswordException(),
  'password.error.mismatch': () => new PasswordMismatchException(),
  'apple.error.inactive.user': () => new AppleInactiveUserException(),
  'refresh.error.revoked.token': () => new RevokedTokenException(),
  'user.error.inactive': () => new InactiveUserException(),
  'user.error.not.found': () => new UserNotFoundException(),
  'user.error.invalid': () => new InvalidUserException(),
  'sign.in.error.password.empty': () => new SignInPasswordEmptyException(),
  'captcha.error.invalid': () => new InvalidCaptchaException('Invalid captcha'),
  'captcha.error.expired': () => new InvalidCaptchaException('Captcha expired'),
};

/** Turns the refusals of the authentication service into typed exceptions: the causes of their failures. */
export class AuthApiInterceptor implements Interceptor {
  onError(failure: HttpFailure): HttpFailure {
    const { response } = failure;
    // Without a response there is no reason to read, for instance when the connection broke, so
    // the failure passes unchanged.
    if (!response) return failure;
    const { data, statusCode } = response;
    // A page of some gateway in between says nothing about the user.
    if (typeof data !== 'object' || data === null || Array.isArray(data)) {
      // Arrays are caught as well, since typeof calls them objects too. This comes before the
      // check for 500, so a 500 with a page of HTML ends here.
      throw new TypeError('The refusal is no JSON object');
    }
    const { messageCode } = data as { messageCode?: unknown };
    // Object.hasOwn keeps inherited names out: a messageCode of "toString" would otherwise find a
    // function that makes no AuthException.
    if (typeof messageCode === 'string' && Object.hasOwn(refusals, messageCode))
      throw refusals[messageCode]!();
    // The code counts before the status: a 500 with user.error.inactive has already become an
    // InactiveUserException, and only a 500 without a known code gets here.
    if (statusCode === 500) throw new DefaultInternalServerErrorException();
    return failure;
  }
}
