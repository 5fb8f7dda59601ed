import type { House } from '../house';
import { type Bidder, hashOf, isOpen, type Lot, type Sale } from '../world/sale';
import type { Card, Registration, User } from '../world/user';

const usualCoverage = 20;
/** What a payment opens in a sale, with its cents. */
export const limitFor = (euros: number, { admission }: Sale) =>
  (euros * 100) / (admission.coverage ?? usualCoverage);

const Status = { REFUSED: 0, VALID: 1, PENDING: 2, INCOMPLETE: 3, WAITING_PAYMENT: 4, PRE_REGISTERED: 5 };
const reviewTime = 30;

/** What a bidder may still owe for a lot. */
function commitment(lot: Lot, bidder: Bidder): number {
  if (lot.outcome !== 'open') return lot.outcome === 'sold' && lot.leader === bidder ? lot.price : 0;
  if (!isOpen(lot)) return 0;
  const order = lot.orders.get(bidder)?.amount ?? 0;
  if (lot.leader === bidder) return Math.max(order, lot.price);
  return order > lot.price ? order : 0;
}

/** What the user may still spend in a sale; undefined without a limit. */
export function remainingLimit(user: User, sale: Sale): number | undefined {
  const limit = user.registrations.get(sale.id)?.limit;
  if (limit === undefined) return undefined;
  return sale.lots.reduce((rest, lot) => rest - commitment(lot, user.id), Math.round(limit));
}

/** Whether an amount on a lot leaves the user within the limit. */
export function isAffordable(user: User, lot: Lot, amount: number): boolean {
  const rest = remainingLimit(user, lot.sale);
  return rest === undefined || amount - commitment(lot, user.id) <= rest;
}

const outlives = (card: Card, sale: Sale) => Date.parse(card.date) / 1000 > sale.date;

/** The registration as it stands at the moment `now`, in Unix seconds. */
export function registrationRecord(user: User, registration: Registration, now: number) {
  const { sale, patch = {} } = registration;
  const { admission } = sale;
  const isOwed = !!admission.deposit && !registration.depositPaid;
  const requirements = {
    phone: !user.record.phoneConfirmed,
    kycPerso: user.record.idCheckStatus !== 'VALID',
    paymentCard: !admission.deposit && !user.cards.some((card) => outlives(card, sale)),
  };
  const statusNow = () => {
    if (admission.refuses) return Status.REFUSED;
    if (admission.depositStartDate && admission.depositStartDate > now) return Status.PRE_REGISTERED;
    if (Object.values(requirements).includes(true)) return Status.INCOMPLETE;
    if (isOwed) return Status.WAITING_PAYMENT;
    if (admission.reviews && registration.askedAt + reviewTime > now) return Status.PENDING;
    return Status.VALID;
  };
  const { status = statusNow() } = patch;
  // Until the auctioneer has admitted the bidder it stays named, paid or not.
  const deposit = isOwed || status === Status.PENDING ? admission.deposit : undefined;
  return {
    id: registration.id,
    saleId: sale.id,
    coverage: admission.coverage ?? usualCoverage,
    currency: sale.currency,
    deposit,
    depositStartDate: deposit && admission.depositStartDate,
    paddle: 100 + (registration.id % 900),
    remainingLimit: remainingLimit(user, sale),
    remainingRequirements: status === Status.PENDING ? undefined : requirements,
    status,
    ...patch,
  };
}

export function isRegistered(user: User, sale: Sale, now: number): boolean {
  const registration = user.registrations.get(sale.id);
  return !!registration && registrationRecord(user, registration, now).status === Status.VALID;
}

/** Some sales close to newcomers early, but not to whom their auctioneer has invited, to all sales or to this one. */
export const takesRegistrations = ({ record }: User, sale: Sale, now: number): boolean =>
  sale.type === 'ENDLESS' ||
  (sale.registrationDeadline ?? now) >= now ||
  [sale.auctioneer.id, sale.id].some((id) => record.vibStatuses?.includes(id));

/** Asks the house to let the user bid in a sale; who has asked before changes nothing. */
export function register(house: House, user: User, sale: Sale): void {
  if (user.registrations.has(sale.id)) return;
  const { limit } = sale.admission;
  const registration = { id: house.nextId(), sale, askedAt: 0, limit };
  user.registrations.set(sale.id, registration);
  review(house, user, registration);
  announce(house, user);
}

/** Some auctioneers admit by hand. That takes them a while, and begins anew once a deposit is paid. */
export function review(house: House, user: User, registration: Registration): void {
  registration.askedAt = house.clock.seconds;
  if (!registration.sale.admission.reviews) return;
  house.clock.after((reviewTime + 1) * 1000, () => announce(house, user));
}

/** Tells the user of each sale in which they may bid from now on. */
export function announce({ clock, outbox }: House, user: User): void {
  for (const registration of user.registrations.values()) {
    const { sale, isAnnounced } = registration;
    if (isAnnounced || !isRegistered(user, sale, clock.seconds)) continue;
    registration.isAnnounced = true;
    outbox.notify(user, 'validatedRegistration', `You may bid in sale ${sale.id}`, {
      deepLinkUriEnum: 'sale',
      saleId: String(sale.id),
    });
  }
}

/** The limits of these bidders, by the names that others know them by; those without a limit are left out. */
export function limitsOf(users: Iterable<User>, sale: Sale): Record<string, number> {
  return Object.fromEntries(
    [...users].flatMap((user) => {
      const rest = remainingLimit(user, sale);
      return rest === undefined ? [] : [[hashOf(user.id), Math.max(0, rest)]];
    }),
  );
}

/** Does something in a sale and tells whose limits it moved. */
export function movedLimits(users: Iterable<User>, sale: Sale, action: () => void): Record<string, number> {
  const bidders = [...users].filter(({ registrations }) => registrations.has(sale.id));
  const before = limitsOf(bidders, sale);
  action();
  return Object.fromEntries(
    Object.entries(limitsOf(bidders, sale)).filter(([id, rest]) => before[id] !== rest),
  );
}
