import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { Lot, Sale } from './sale';

export interface Card {
  id: number;
  /** What a payment names the card by. */
  alias: string;
  /** When it expires, as an ISO date. */
  date: string;
  description?: string;
}

export interface Alert {
  id: number;
  query: string;
  categs?: number[];
  hits: Lot[];
}

export interface Registration {
  id: number;
  sale: Sale;
  /** Unix seconds. */
  askedAt: number;
  limit?: number;
  depositPaid?: boolean;
  /** The user has been told that they may bid. */
  isAnnounced?: boolean;
  /** Set by hand on the developers' page. */
  patch?: { status?: number };
}

const events = [
  'biddingLimitReminder',
  'favoriteRemind',
  'incompleteRegistration',
  'lotWithOrderModified',
  'newAlert',
  'onlineClosing',
  'onlineOutbid',
  'registeredSaleStarting',
  'validatedRegistration',
  'wonLot',
] as const;
export type Event = (typeof events)[number];
type Channel = 'NONE' | 'MAIL' | 'MOBILE' | 'BOTH';

export interface User {
  id: number;
  email: string;
  password: string;
  confirmed: boolean;
  /** The keys of the app's user record that nothing else here holds. */
  // biome-ignore lint/suspicious/noExplicitAny: as the app sent them
  record: Record<string, any>;
  cards: Card[];
  favorites: Set<Lot>;
  alerts: Alert[];
  preferences: Record<Event, Channel>;
  registrations: Map<number, Registration>;
  /** Push tokens of the user's devices. */
  devices: Set<string>;
  /** When SMS were sent, in Unix seconds. */
  texts: number[];
  /** Tokens of an earlier number have been revoked. */
  generation: { access: number; refresh: number };
  codes: Partial<Record<'mail' | 'phone', { code: string; until: number }>>;
}

export const newUser = (id: number, email: string, password: string): User => ({
  id,
  email,
  password: sealed(password),
  confirmed: false,
  record: {},
  cards: [],
  favorites: new Set(),
  alerts: [],
  preferences: Object.fromEntries(events.map((event) => [event, 'BOTH'])) as User['preferences'],
  registrations: new Map(),
  devices: new Set(),
  texts: [],
  generation: { access: 0, refresh: 0 },
  codes: {},
});

const hash = (password: string, salt: string) => scryptSync(password, salt, 32, { N: 1024 });

/** A password as the house keeps it. */
export function sealed(password: string): string {
  const salt = randomBytes(12).toString('hex');
  return `${salt}:${hash(password, salt).toString('hex')}`;
}

export function opens(password: unknown, seal: string): boolean {
  const [salt, kept] = seal.split(':') as [string, string];
  return typeof password === 'string' && timingSafeEqual(hash(password, salt), Buffer.from(kept, 'hex'));
}

export const isGoodPassword = (password: unknown): password is string =>
  typeof password === 'string' &&
  password.length >= 8 &&
  [/[A-Z]/, /[a-z]/, /\d/, /[^A-Za-z\d\s]/].every((rule) => rule.test(password));
