/*
 * Asks for the address and password in one browser prompt, signs in with them and answers whether
 * that worked.
 */
import type { Behind } from '#domain/doors';
import { updateUserProvider } from '#stores/user/user';

/** Stands in for the sign-in screens on the development server. */
export const signInByPrompt: Behind<'signIn'> = async (ref) => {
  const text = window.prompt('E-mail address and password', 'buyer@example.test Marteau-27!');
  // Cancelling gives `null` and so an empty list; like an entry without a space, it ends in
  // `false` without a request.
  const [email, password] = text?.split(' ') ?? [];
  if (!email || !password) return false;
  try {
    await ref.read(updateUserProvider).signInThenUpdateUser(email, password);
    return true;
  } catch {
    window.alert('The house does not let you in with that.');
    return false;
  }
};
