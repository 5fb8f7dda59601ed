import { randomUUID } from 'node:crypto';
import type { House } from './house';
import type { User } from './people';

/** The identity check: a token opens it for one user. */
export class Identity {
  private readonly tokens = new Map<string, User>();

  constructor(private readonly house: House) {}

  open(user: User): string {
    const token = randomUUID();
    this.tokens.set(token, user);
    return token;
  }

  /** What the check found; the house decides a while later. */
  decide(token: string, status: 'VALID' | 'REFUSED'): void {
    const user = this.tokens.get(token);
    if (!user) return;
    Object.assign(user.record, { idCheckStatus: 'PENDING', applicantId: token });
    this.house.clock.after(20_000, () => void Object.assign(user.record, { idCheckStatus: status }));
  }
}
