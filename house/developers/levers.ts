/*
 * Maps the operations under /_house to direct changes of the house that is passed in, and keeps no
 * state of its own. The operations on rooms, lots, sales and users take the fields they know out
 * of the body and act on those that are present, in the order written here, so one post can
 * combine several deeds. Some hand the body on whole to the part of the house concerned.
 */
import { announce, register } from '../auctions/registrations';
import type { House } from '../house';
import { plain } from '../services/search';
import { Document, Refusal, type Service } from '../wire/answers';
import { languages } from '../world/objects';
import { lotText } from '../world/records';
import { isOpen, isTimed, type Lot, type SaleStatus } from '../world/sale';
import type { User } from '../world/user';
import { overview } from './overview';
import { page } from './page';

/** A lot that one of the user's alerts has been waiting for: a certain one, or any that it fits. */
function addHit({ outbox, sales }: House, user: User, alertId: number, lotId?: number): void {
  const alert = user.alerts.find(({ id }) => id === alertId);
  if (!alert) throw new Refusal(404, 'alert.not.found');
  const fits = (lot: Lot) =>
    languages.some((language) => plain(lotText(lot, language)).includes(plain(alert.query)));
  const others = sales.allLots.filter((lot) => isOpen(lot) && !alert.hits.includes(lot));
  // Without a lot id this takes the first open lot that fits in some language, else the first open
  // one that is not yet a hit, so a query that matches nothing still gets a lot. When no such lot
  // is left, the list stays as it is and the notice still goes out.
  const found = lotId ? sales.lot(lotId) : (others.find(fits) ?? others[0]);
  if (found && !alert.hits.includes(found)) alert.hits.unshift(found);
  outbox.notify(user, 'newAlert', `A new lot for your alert “${alert.query}”`, {
    type: 'ALERT',
    deepLinkUriEnum: 'alerts',
  });
}

/** How developers and tests play with the house. Tests in the house's own process can call it directly. */
export function levers(house: House): Service {
  // Throws instead of returning undefined, so the handlers can use the result without a check.
  const user = (id: number) => {
    const found = house.people.get(id);
    if (!found) throw new Refusal(404, 'user.not.found');
    return found;
  };
  const room = (id: number) => {
    const opened = house.live.get(id);
    if (!opened) throw new Refusal(404, 'room.not.found');
    return opened;
  };

  return {
    'GET /_house': () => new Document('text/html; charset=utf-8', page),
    'GET /_house/state': () => overview(house),

    'POST /_house/reset': ({ body }) => house.reset(body),
    'POST /_house/rules': ({ body }) => {
      // A single rule may be posted bare and becomes a list of one.
      house.rules.set(Array.isArray(body) ? body : [body]);
      return house.rules.list();
    },
    'POST /_house/latency': ({ body }) => Object.assign(house.rules.latency, body),
    'POST /_house/clock': ({ body }) => house.clock.set(body),
    'POST /_house/auto': ({ body }) => {
      house.auto = Boolean(body.on);
    },
    'POST /_house/captcha': ({ body }) => {
      house.captcha.required = Boolean(body.required);
    },
    'POST /_house/codes': () => {
      // Only codes that exist by now are touched; an empty slot is skipped.
      for (const { codes } of house.people.values())
        for (const code of Object.values(codes)) if (code) code.until = 0;
    },
    'POST /_house/bank': ({ body }) => Object.assign(house.payments.levers, body),
    'POST /_house/payment/{id}': (call) =>
      house.payments.decide(call.text('id'), call.body.accepted !== false),
    'GET /_house/log': ({ query }) =>
      house.log.read({ since: Number(query.get('since') ?? 0), match: query.get('match') ?? '' }),

    'POST /_house/live/{id}': (call) => {
      const { room: live, auctioneer } = room(call.id('id'));
      // What is left after auto, step and do counts as a disturbance of the line, such as cut,
      // silent or delay. A new field must be taken out here too, or it ends up in disturb.
      const { auto, step, do: deed, ...disturbance } = call.body;
      live.line.disturb(disturbance);
      // Compared with undefined because false is a meaningful value: it stops the auctioneer.
      if (auto !== undefined) auctioneer.auto = auto;
      if (step) auctioneer.step();
      if (!deed) return;
      const { select, start, bid, increment, hammer, create, status, freeBids, message } = deed;
      // The deeds run in this order, whatever their order in the JSON: a post with select, bid and
      // hammer puts the lot up, takes the bid and only then hammers.
      if (select !== undefined) live.select(house.sales.lot(select));
      if (start !== undefined) live.start(start);
      // The page posts an empty bid: the bidder is then 9001, and take gets undefined as the
      // amount.
      if (bid !== undefined) live.take(bid.user ?? 9001, bid.amount);
      if (increment !== undefined) live.increment(increment);
      if (hammer) live.hammer();
      // The new lot copies the kind of the first one, so the sale must have a lot already.
      if (create) live.create(house.sales.addLot(live.sale, live.sale.lots[0]!.kind));
      if (status !== undefined) live.setStatus(status as SaleStatus);
      if (freeBids !== undefined) live.setFreeBids(freeBids);
      if (message !== undefined) live.say(message);
    },
    'POST /_house/online': ({ body }) => {
      const { auto, burst, ...disturbance } = body;
      house.timed.line.disturb(disturbance);
      if (auto !== undefined) house.timed.auto = auto;
      if (burst) house.timed.burst(burst.perSecond, burst.seconds);
    },

    'POST /_house/lot/{id}': (call) => {
      const lot = house.sales.lot(call.id('id'));
      const { outbid, withdraw, end, extend, reserve } = call.body;
      // Outside timed sales only withdraw has an effect; the other fields are ignored.
      if (!isTimed(lot.sale)) {
        if (withdraw) lot.censorship = 'withdrawn';
        return;
      }
      // The reserve comes first and the close last: the page's sell button posts a reserve of 0
      // together with end, and the lot has to close under the new reserve.
      if (reserve) house.timed.change(lot, () => void (lot.reserve = reserve.amount));
      if (outbid) house.timed.outbid(lot, outbid.user ?? 9001, outbid.amount);
      if (extend) house.timed.change(lot, () => void (lot.end += extend.seconds));
      if (withdraw) house.timed.withdraw(lot);
      if (end) house.timed.close(lot);
    },
    'POST /_house/sale/{id}': (call) => {
      const sale = house.sales.get(call.id('id'));
      const { reschedule, status } = call.body;
      if (reschedule) house.timed.reschedule(sale, reschedule.seconds);
      if (status) sale.status = status;
    },

    'POST /_house/user/{id}': (call) => {
      const one = user(call.id('id'));
      const { patch, registration, tokens, revoke, hit, push, sms } = call.body;
      if (patch) {
        Object.assign(one.record, patch);
        announce(house, one);
      }
      if (registration) {
        // Has to come before the assignment below, which counts on a registration for this sale
        // being there.
        register(house, one, house.sales.get(registration.saleId));
        const { saleId, limit, ...rest } = registration;
        // Written as null, there is none.
        const limits = limit !== undefined && { limit: limit ?? undefined };
        // With limit left out, limits is false, which Object.assign skips, so an earlier limit
        // stays. The other fields replace the earlier patch as a whole and are not merged into it.
        Object.assign(one.registrations.get(saleId)!, { patch: rest }, limits);
      }
      // Raised before tokensFor runs below, so a post with both revoke and tokens gets tokens
      // issued after the change.
      if (revoke) one.generation = { access: one.generation.access + 1, refresh: one.generation.refresh + 1 };
      if (hit) addHit(house, one, hit.alertId, hit.lotId);
      if (push) {
        // A push may carry data alone: title is then undefined and text is empty.
        const { data, notification: { title, body: text = '' } = {} } = push;
        for (const to of one.devices) house.outbox.send({ kind: 'push', to, title, text, data });
      }
      if (sms === 0) one.texts = [];
      return tokens ? house.session.tokensFor(one) : undefined;
    },
  };
}
