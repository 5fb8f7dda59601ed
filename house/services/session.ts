import { createHmac, randomBytes } from 'node:crypto';
import type { User } from '../world/people';

type Use = 'access' | 'refresh';

const lifetimes: Record<Use, number> = { access: 600, refresh: 30 * 86_400 };

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');

/** Issues the tokens of signed-in users and tells whose a token is. */
export class Session {
  private readonly key = randomBytes(32);

  issue(user: User, use: Use, now: number): { exp: number; val: string } {
    const exp = now + lifetimes[use];
    const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({
      sub: user.id,
      email: user.email,
      method: 'email',
      exp,
      use,
      generation: user.generation[use],
    })}`;
    return { exp, val: `${content}.${this.sign(content)}` };
  }

  /** The id in a token of the house, unless the token has expired, was revoked or is none. */
  read(token: string | undefined, use: Use, now: number, userOf: (id: number) => User | undefined) {
    const [header, payload, signature] = token?.split('.') ?? [];
    if (!payload || this.sign(`${header}.${payload}`) !== signature) return undefined;
    const claims = JSON.parse(Buffer.from(payload, 'base64url').toString());
    const user = userOf(claims.sub);
    const valid = claims.use === use && claims.exp > now && claims.generation === user?.generation[use];
    return valid ? user : undefined;
  }

  private sign(content: string): string {
    return createHmac('sha256', this.key).update(content).digest('base64url');
  }
}
