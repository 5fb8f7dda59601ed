/*
 * Keeps accounts by id and finds them by address, which is trimmed and put in lower case both on
 * entry and on search.
 */
import { newUser, type User } from './user';

/** Everybody who has an account, by id. */
export class People extends Map<number, User> {
  byEmail(email: unknown): User | undefined {
    const wanted = String(email).trim().toLowerCase();
    return [...this.values()].find((user) => user.email === wanted);
  }

  add(id: number, email: string, password: string): User {
    const user = newUser(id, email.trim().toLowerCase(), password);
    this.set(id, user);
    return user;
  }
}
