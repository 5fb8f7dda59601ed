/*
 * Builds the greeting as one string, with the addresses padded to a common width.
 */
import { accounts, password } from '../seed/people';

/** What `npm start` tells a newcomer. */
export function introduction(address: string): string {
  const width = Math.max(...accounts.map(({ email }) => email.length));
  // URL would throw on an empty base, hence the fallback to localhost.
  return `
The app runs at ${address}

Sign in with one of these, all with the password ${password}
${accounts.map(({ email, about }) => `  ${email.padEnd(width)}  ${about}`).join('\n')}

What the house sends (codes, mails, messages), and ways to play with it: ${new URL('/_house', address || 'http://localhost')}
`;
}
