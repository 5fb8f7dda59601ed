import { randomUUID } from 'node:crypto';
import { Refusal } from '../wire/answers';

const lifetime = 5 * 60 * 1000;

/** Tells people who signed up from programs, when told to. A token is good once. */
export class Captcha {
  required = false;
  private readonly tokens = new Map<string, number>();

  constructor(private readonly now: () => number) {}

  issue(): string {
    const token = randomUUID();
    this.tokens.set(token, this.now());
    return token;
  }

  check(token: string): void {
    if (!this.required) return;
    const issued = this.tokens.get(token);
    this.tokens.delete(token);
    if (issued === undefined) throw new Refusal(400, 'captcha.error.invalid');
    if (issued + lifetime < this.now()) throw new Refusal(400, 'captcha.error.expired');
  }
}
