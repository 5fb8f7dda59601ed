import { randomUUID } from 'node:crypto';
import { announce } from '../auctions/registrations';
import type { House } from '../house';
import { Refusal } from '../wire/answers';
import type { User } from '../world/user';

/** The identity check: a token opens it for one user. */
export class Identity {
  private readonly tokens = new Map<string, User>();

  constructor(private readonly house: House) {}

  open(user: User): string {
    const token = randomUUID();
    this.tokens.set(token, user);
    return token;
  }

  /** What the check found; the house decides a while later. Another manager's papers are refused at once. */
  decide(token: string, found: string): void {
    const user = this.tokens.get(token);
    if (!user) throw new Refusal(400, 'identity.token.invalid');
    if (found === 'Failed') {
      Object.assign(user.record, { idCheckStatus: 'INVALID', applicantId: undefined });
      return;
    }
    Object.assign(user.record, { idCheckStatus: 'PENDING', applicantId: token });
    const idCheckStatus = found === 'Approved' ? 'VALID' : 'REFUSED';
    this.house.clock.after(20_000, () => {
      user.record.idCheckStatus = idCheckStatus;
      announce(this.house, user);
    });
  }
}
