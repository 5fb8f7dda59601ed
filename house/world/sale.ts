import { createHash } from 'node:crypto';
import type { Kind, Texts } from './objects';

export type SaleType = 'CATALOGUE' | 'LIVE' | 'ONLINE' | 'AFTER_SALE' | 'ENDLESS' | 'COURANTE';
export type SaleStatus = 'CREATED' | 'IN_PROGRESS' | 'CLOSED' | 'PAUSED';

export interface Photo {
  path: string;
  w?: number;
  h?: number;
}

export interface Auctioneer {
  id: number;
  name: string;
  type: 'CP' | 'STOCKER' | 'COLLECTIVITY';
  /** The merchant identifier at the payment service; without it no card payment. */
  pspid?: string;
  telephone?: string;
  email?: string;
  delivery?: string;
}

export interface Place {
  id?: number;
  name?: string;
  /** One of the house's own venues: its name in search facets, and the number that stands for it there. */
  venue?: { key: string; id: number };
  street: string;
  zip: string;
  city: string;
  country: number;
}

/** What the house asks of a bidder before a sale. Times are Unix seconds. */
export interface Admission {
  refuses?: boolean;
  /** The house looks at each registration for a while. */
  reviews?: boolean;
  limit?: number;
  /** The share of a bid that the house wants covered, in percent; a fifth unless given. */
  coverage?: number;
  deposit?: number;
  depositStartDate?: number;
}

export interface Sale {
  id: number;
  type: SaleType;
  status: SaleStatus;
  /** Unix seconds: when a live sale starts, or a timed one begins to close. */
  date: number;
  title: Texts;
  auctioneer: Auctioneer;
  place: Place;
  currency: string;
  fees: number;
  cover: Photo;
  lots: Lot[];
  admission: Admission;
  registrationDeadline?: number;
  exhibitions: { place?: Place; startDate: number; endDate: number }[];
  room?: string;
  v360?: string;
  transporters: Transporter[];
  video?: 'RED5' | 'PHENIX' | 'DOLBY';
}

export interface Transporter {
  name: string;
  description: string;
  phone: string;
  email: string;
  city: string;
}

/** Somebody who bids: a user's id, a rival's, or the people in the room. */
export type Bidder = number;
export const theHall: Bidder = 0;

export interface Attribute {
  property: number;
  value: number;
  text?: string;
}

export interface Order {
  id: number;
  amount: number;
}

export interface Lot {
  id: number;
  sale: Sale;
  num: number;
  sous?: string;
  kind: Kind;
  /** Replaces what the catalogue would say about the object. */
  text?: string;
  low?: number;
  high?: number;
  withoutCurrency?: boolean;
  withoutDate?: boolean;
  /** Among the lots that somebody bids on. */
  isListedTwice?: boolean;
  prosOnly?: boolean;
  censorship?: 'mature' | 'nazi' | 'withdrawn' | 'unpublished';
  photos: Photo[];
  attributes: Attribute[];
  documents?: { title: string; path: string }[];
  withoutSimilar?: boolean;
  start: number;
  reserve: number;
  /** The leading bid, 0 before the first. */
  price: number;
  leader?: Bidder;
  /** Standing maximum amounts, the oldest first. */
  orders: Map<Bidder, Order>;
  /** Everybody's own best bid. */
  bids: Map<Bidder, number>;
  /** When a timed lot closes, in Unix seconds. */
  end: number;
  /** Late bids don't prolong it. */
  endsOnTime?: boolean;
  outcome: 'open' | 'sold' | 'unsold';
  /** When the hammer fell, in Unix seconds. */
  closedAt?: number;
}

export const isTimed = (sale: Sale) => sale.type === 'ONLINE' || sale.type === 'ENDLESS';
export const isOpen = (lot: Lot) => lot.outcome === 'open' && lot.censorship !== 'withdrawn';

/** How the house names a bidder to everybody else. */
export function hashOf(bidder: Bidder | undefined): string | undefined {
  return bidder ? createHash('sha256').update(String(bidder)).digest('hex') : undefined;
}

const steps = [
  [200, 10],
  [1000, 20],
  [5000, 100],
  [20_000, 500],
] as const;

export const stepAt = (amount: number) => steps.find(([below]) => amount < below)?.[1] ?? 1000;

/** The next amount that a lot can be had for. */
export const nextAmount = (lot: Lot) => (lot.price ? lot.price + stepAt(lot.price) : lot.start);
