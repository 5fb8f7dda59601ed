import type { Event, User } from '../world/user';

interface Letter {
  kind: 'mail' | 'sms' | 'push';
  /** Unix milliseconds. */
  time: number;
  to: string;
  title?: string;
  text: string;
  code?: string;
  link?: string;
  data?: Record<string, string>;
}

/** Everything that the house sends to people, the newest first. */
export class Outbox {
  readonly letters: Letter[] = [];
  private readonly listeners = new Set<(letter: Letter) => void>();

  constructor(private readonly now: () => number) {}

  clear(): void {
    this.letters.length = 0;
  }

  send(letter: Omit<Letter, 'time'>): void {
    const sent = { ...letter, time: this.now() };
    this.letters.unshift(sent);
    for (const listener of this.listeners) listener(sent);
  }

  /** Tells a user of an event, over the channels that the user wants for it. */
  notify(user: User, event: Event, text: string, data: Record<string, string> = {}): void {
    const channel = user.preferences[event];
    if (channel === 'MAIL' || channel === 'BOTH') this.send({ kind: 'mail', to: user.email, text });
    if (channel !== 'MOBILE' && channel !== 'BOTH') return;
    for (const device of user.devices) this.send({ kind: 'push', to: device, text, data });
  }

  onLetter(listener: (letter: Letter) => void): () => void {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }
}
