/*
 * Gathers the state of the house into one plain object, made anew for each call. The keys under
 * levers equal the paths that the page's buttons post to, and their fields carry the same names as
 * in the posted bodies; by comparing the two, the page finds which buttons to show as pressed.
 * Renaming a key on one side only breaks that.
 */
import type { House } from '../house';
import { accounts, password } from '../seed/people';
import { type Bidder, isOpen, isTimed, type Sale } from '../world/sale';

/** What it takes to be let in to a sale, where it is more than an account with everything in place. */
function conditions({ type, admission, registrationDeadline }: Sale, now: number) {
  // A missing start date counts as 0, which is never later than now, so the deposit is then asked
  // for already.
  const { refuses, reviews, deposit, depositStartDate = 0 } = admission;
  // Conditions that do not apply leave a falsy value, which the filter drops. A deposit of 500
  // that starts later than now reads “asks for a deposit of €500, but not yet”.
  return [
    refuses && 'refuses everybody',
    reviews && 'admits by hand',
    deposit && `asks for a deposit of €${deposit}${depositStartDate > now ? ', but not yet' : ''}`,
    type !== 'ENDLESS' &&
      registrationDeadline &&
      registrationDeadline < now &&
      'closed to newcomers without an invitation',
  ].filter(Boolean);
}

/** What the developers' page shows. */
export function overview(house: House) {
  // An id without an account, as 9001 from the levers can be, shows as a rival.
  const nameOf = (bidder: Bidder | undefined) =>
    bidder === undefined ? 'nobody' : (house.people.get(bidder)?.email ?? 'a rival');

  // Only the first alert of an account and the first 50 letters are shown. A clock that runs
  // 3,600,000 ms ahead of the machine's gives 60 for minutesAhead.
  return {
    accounts: [...house.people.values()].map(({ id, email, record, alerts: [alert] }) => ({
      id,
      email,
      about: accounts.find((one) => one.email === email)?.about ?? 'signed up here',
      identity: record.idCheckStatus,
      alert: alert && { id: alert.id, query: alert.query },
    })),
    password,
    letters: house.outbox.letters.slice(0, 50),
    levers: {
      auto: { on: house.auto },
      clock: { speed: house.clock.speed },
      latency: house.rules.latency,
      captcha: { required: house.captcha.required },
      bank: house.payments.levers,
      online: house.timed.line.levers,
      ...Object.fromEntries(
        house.sales.all.map(({ id }) => [`live/${id}`, house.live.get(id)?.room.line.levers]),
      ),
    },
    minutesAhead: Math.round((house.clock.now - Date.now()) / 60_000),
    rules: house.rules.list(),
    payments: house.payments.books(),
    sales: house.sales.all.map((sale) => ({
      id: sale.id,
      type: sale.type,
      status: sale.status,
      date: sale.date,
      title: sale.title[0],
      open: sale.lots.filter(isOpen).length,
      admission: conditions(sale, house.clock.seconds),
    })),
    rooms: house.sales.all.flatMap(({ id, status }) => {
      // False for a sale that is not in progress and undefined without a room or a lot; either way
      // flatMap adds nothing.
      const lot = status === 'IN_PROGRESS' && house.live.get(id)?.room.lot;
      return lot
        ? [{ saleId: id, lotId: lot.id, num: lot.num, price: lot.price, leader: nameOf(lot.leader) }]
        : [];
    }),
    bids: house.sales.all.flatMap((sale) =>
      isTimed(sale)
        ? sale.lots.filter(isOpen).flatMap(({ id, num, price, leader, bids }) =>
            [...bids.keys()]
              .filter((bidder) => house.people.has(bidder))
              .map((user) => ({
                saleId: sale.id,
                lotId: id,
                num,
                price,
                user,
                who: nameOf(user),
                leads: leader === user,
              })),
          )
        : [],
    ),
  };
}
