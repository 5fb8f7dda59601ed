import { Refusal } from '../wire/answers';
import { isOpen, type Lot, stepAt } from '../world/sale';
import type { User } from '../world/user';
import { isAffordable } from './registrations';

type Kind = 'bid' | 'autobid';

/** Refuses an amount that lies between two steps, counted from `least`; their size can be fixed. */
export function checkStep(kind: Kind, least: number, amount: number, step?: number): void {
  let [previous, next] = [least, least];
  while (next < amount) {
    previous = next;
    next += step ?? stepAt(next);
  }
  if (next !== amount)
    throw new Refusal(400, `${kind}.amount.interstep`, { previous: String(previous), next: String(next) });
}

export function checkOpen(lot: Lot): void {
  if (!isOpen(lot)) throw new Refusal(400, 'lot.closed');
}

/** The sum that the house takes from this user; `least` is the lowest that it would take. */
export function checkAmount(kind: Kind, user: User, lot: Lot, amount: unknown, least: number): number {
  if (!Number.isSafeInteger(amount) || Number(amount) <= 0 || Number(amount) >= 2 ** 31)
    throw new Refusal(400, `${kind}.amount.wrong`);
  const sum = Number(amount);
  if (sum < least) throw new Refusal(400, `${kind}.amount.should.be.higher`);
  if (!isAffordable(user, lot, sum)) throw new Refusal(400, `${kind}.amount.exceed.allowed`);
  return sum;
}
