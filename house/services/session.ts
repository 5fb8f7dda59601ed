/*
 * Signs tokens for users and finds the user again from a token. Issuing joins a header and the
 * claims, signs both with the instance's key and appends the signature. Lookup recomputes that
 * signature before it reads any claim, then compares the claims with the clock and the user's
 * present record. The methods that need a member build on this lookup and refuse by throwing.
 */
import { createHmac, randomBytes } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import { type Call, type Operation, Refusal } from '../wire/answers';
import type { Clock } from '../world/clock';
import type { People } from '../world/people';
import type { User } from '../world/user';

type Use = 'access' | 'refresh';

/**
 * In seconds: ten minutes for access, 2,592,000 (thirty days) for refresh.
 */
const lifetimes: Record<Use, number> = { access: 600, refresh: 30 * 86_400 };

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');

/** Issues the tokens of signed-in users and tells whose a token is. */
export class Session {
  /**
   * Made anew with each instance, so tokens from another Session, or from before a restart, no
   * longer match.
   */
  private readonly key = randomBytes(32);

  constructor(
    private readonly people: People,
    private readonly clock: Clock,
  ) {}

  issue(user: User, use: Use): { exp: number; val: string } {
    const exp = this.clock.seconds + lifetimes[use];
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

  tokensFor(user: User) {
    return { accessToken: this.issue(user, 'access'), refreshToken: this.issue(user, 'refresh') };
  }

  /** Whose token it is, unless it has expired, was revoked or is none. */
  userOf(token: string | undefined, use: Use): User | undefined {
    const [header, payload, signature] = token?.split('.') ?? [];
    // Without a token the split yields nothing, so the missing payload ends it here, before any
    // parsing.
    if (!payload || this.sign(`${header}.${payload}`) !== signature) return undefined;
    const claims = JSON.parse(Buffer.from(payload, 'base64url').toString());
    const user = this.people.get(claims.sub);
    // An access token issued at second 1000 holds through 1599 and is refused at 1600. Changing
    // the user's generation for one use revokes the earlier tokens of that use and leaves the
    // other's alone.
    const valid =
      claims.use === use && claims.exp > this.clock.seconds && claims.generation === user?.generation[use];
    return valid ? user : undefined;
  }

  /** Whose token came with the request. */
  bearer({ headers }: IncomingMessage, use: Use = 'access'): User | undefined {
    return this.userOf(headers.authorization?.replace(/^Bearer /, ''), use);
  }

  member(request: IncomingMessage): User {
    const user = this.bearer(request);
    if (!user) throw new Refusal(401, 'user.not.signed.in');
    return user;
  }

  /** An operation for signed-in users only. */
  forMember =
    (operation: (user: User, call: Call) => unknown): Operation =>
    (call) =>
      operation(this.member(call.request), call);

  private sign(content: string): string {
    return createHmac('sha256', this.key).update(content).digest('base64url');
  }
}
