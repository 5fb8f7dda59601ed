/*
 * Answers the requests by which signed-in users read and change what the house keeps about them.
 * account() returns a table from route to handler; each handler is wrapped by mine, which hands it
 * the user along with the call, and changes are made on that user object in place. Small helpers
 * hold the shared rules: own and alertOf turn away ids that are not the user's, from cuts pages,
 * and edit with textCode keeps a new phone number unconfirmed until its texted code comes back.
 */
import type { House } from '../house';
import { type Call, Refusal, type Service } from '../wire/answers';
import { lotRecord } from '../world/records';
import type { Lot } from '../world/sale';
import type { Alert, User } from '../world/user';
import { digits } from './authentication';
import { companies } from './companies';
import { pageSize } from './search';

/** What a user may change about the own record; the rest is the house's to say. */
const editable = new Set(
  `activityCode additionalAddress additionalAddressDeliv address addressDeliv birthDate city cityDeliv company
  country countryDeliv duns firstName interVAT isAddressDelivSameAsAddress lang lastName nationality newsletterKvp
  newsletterPartner professional siret state stateDeliv utmId utmSource zipCode zipCodeDeliv`.split(/\s+/),
);

const textsAnHour = 5;
const favoritesAtMost = 300;

const recordOf = ({ id, email, cards, preferences, record }: User) => ({
  ...record,
  userId: id,
  mail: email,
  creditCards: cards,
  preferences,
});

/** The signed-in user's own record, devices, favourites and alerts. */
export function account(house: House): Service {
  // Called without its session from here on, so forMember must not rely on this.
  const mine = house.session.forMember;
  const own = (user: User, call: Call) => {
    if (call.id('id') !== user.id) throw new Refusal(403, 'user.forbidden');
  };
  const alertOf = (user: User, id: number): Alert => {
    const alert = user.alerts.find((one) => one.id === id);
    if (!alert) throw new Refusal(404, 'alert.not.found');
    return alert;
  };
  const cards = (lots: readonly Lot[], { language }: Call) => lots.map((lot) => lotRecord(lot, language));
  const from = <T>(items: readonly T[], { query }: Call) => {
    const offset = Number(query.get('offset') ?? 0);
    return items.slice(offset, offset + pageSize);
  };

  // A new code takes the place of the previous one, so just the latest text can confirm. edit
  // passes the number itself, because the record still holds the old one at that moment.
  const textCode = (user: User, to = user.record.phone) => {
    const now = house.clock.seconds;
    // Texts an hour old or older drop out first, so the limit slides: with texts at 0, 10, 20, 30
    // and 40 seconds, a sixth is refused at 3599 and goes through at 3600.
    user.texts = user.texts.filter((time) => time > now - 3600);
    if (user.texts.length >= textsAnHour) throw new Refusal(403, 'sms.limit.reached');
    user.texts.push(now);
    const code = digits(4);
    user.codes.phone = { code, until: now + 900 };
    house.outbox.send({ kind: 'sms', to, text: 'Your code to confirm this number', code });
  };

  const edit = (user: User, changes: Record<string, unknown>) => {
    const { phone, siret } = changes;
    if (typeof phone === 'string') {
      const number = phone.replace('+', '');
      if (number !== user.record.phone || !user.record.phoneConfirmed) {
        // Comes before any change to the record: when the hourly limit refuses the text, the whole
        // edit ends with nothing altered.
        textCode(user, number);
        Object.assign(user.record, { phone: number, phoneConfirmed: false });
      }
    }
    // Has to run before the loop below copies siret into the record, or the old and new values
    // would be the same.
    if (siret && siret !== user.record.siret)
      user.record.documents = [{ id: user.id, type: 'kbis', status: 'verifiee' }];
    // Keys outside editable are passed over silently; phone is one of them, so the loop cannot
    // undo the handling above.
    for (const [key, value] of Object.entries(changes)) if (editable.has(key)) user.record[key] = value;
    const { birthDate } = changes;
    // Replaces the raw value the loop just stored with UTC time without its fraction: '1980-05-17'
    // becomes '1980-05-17T00:00:00Z'.
    if (typeof birthDate === 'string' && birthDate)
      user.record.birthDate = new Date(birthDate).toISOString().replace(/\.\d+/, '');
  };

  return {
    'GET /dozVesko/users': mine((user) => recordOf(user)),
    'PATCH /dozVesko/users/{id}': mine((user, call) => {
      own(user, call);
      edit(user, call.body.newUser ?? {});
      return recordOf(user);
    }),
    'POST /dozVesko/users/{id}/resend-sms-code': mine((user, call) => {
      own(user, call);
      // An expired code still counts as sent and can be replaced here; once the number is
      // confirmed the slot is empty and this answers 404.
      if (!user.codes.phone) throw new Refusal(404, 'sms.code.not.sent');
      textCode(user);
      return {};
    }),
    'POST /dozVesko/users/phone/confirm': mine((user, { body }) => {
      const sent = user.codes.phone;
      if (!sent || sent.code !== body.code || sent.until < house.clock.seconds)
        throw new Refusal(400, 'phone.code.invalid');
      user.codes.phone = undefined;
      user.record.phoneConfirmed = true;
      return {};
    }),

    'GET /dozVesko/users/pro/company/search': mine((_, { query }) => companies.search(query)),
    'GET /dozVesko/users/pro/company/{duns}': mine((_, call) => {
      const company = companies.byDuns(call.text('duns'));
      if (!company) throw new Refusal(404, 'company.not.found');
      return company;
    }),
    'GET /dozVesko/users/kyc/token': mine((user) => ({ token: house.identity.open(user) })),

    'GET /notification-preferences': mine((user) => ({ preferences: user.preferences })),
    'POST /notification-preferences/update': mine((user, { body }) => {
      for (const [event, channel] of Object.entries(body)) {
        if (event in user.preferences && ['NONE', 'MAIL', 'MOBILE', 'BOTH'].includes(channel as string))
          Object.assign(user.preferences, { [event]: channel });
      }
      return { preferences: user.preferences };
    }),
    'POST /endpoint/update': mine((user, { body }) => {
      // Takes the token from everybody, without sparing the caller, and so must come before the
      // add. A device thus belongs to the account that registered it last.
      for (const other of house.people.values()) other.devices.delete(body.token);
      user.devices.add(body.token);
      return {};
    }),

    'GET /can-self-anonymize': mine((user) => {
      const owes = house.sales.wonBy(user.id).length > 0;
      return { allowed: !owes, reason: owes ? 'UNPAID' : 'NONE' };
    }),
    'GET /anonymize': mine((user) => {
      // The same test as in can-self-anonymize. If wonBy finds anything, the account stays and
      // support gets a mail; otherwise it is removed at once, although this is a GET.
      const automatic = house.sales.wonBy(user.id).length === 0;
      if (automatic) house.people.delete(user.id);
      else house.outbox.send({ kind: 'mail', to: 'support', text: `Account ${user.id} asks to be deleted` });
      return { automatic };
    }),

    'GET /dozVesko/favorites-ids': mine((user) => ({ lots: [...user.favorites].map(({ id }) => id) })),
    'GET /dozVesko/favorites': mine((user, call) => {
      const future = call.query.get('type') !== 'past';
      return {
        lots: cards(
          [...user.favorites].filter((lot) => (lot.outcome === 'open') === future),
          call,
        ),
      };
    }),
    'POST /dozVesko/favorites/{lotId}': mine((user, call) => {
      const lot = house.sales.lot(call.id('lotId'));
      // Just the open lots count towards the limit, and a lot already among the favourites passes
      // even at 300, so repeating a request is not refused.
      const future = [...user.favorites].filter(({ outcome }) => outcome === 'open').length;
      if (!user.favorites.has(lot) && future >= favoritesAtMost)
        throw new Refusal(403, 'favorites.limit.reached');
      user.favorites.add(lot);
      return {};
    }),
    'DELETE /dozVesko/favorites/{lotId}': mine((user, call) => {
      user.favorites.delete(house.sales.lot(call.id('lotId')));
      return {};
    }),

    'GET /dozVesko/mobile/alert/{id}': mine((user, call) => {
      // Here {id} is the user's, while the /dozVesko/alert/{id} routes below take an alert's.
      own(user, call);
      // hits is replaced by its length and the first three lots; count is the total over all pages
      // and is filled in only when requestCount is 'true'.
      return {
        alerts: from(user.alerts, call).map(({ hits, ...alert }) => ({
          ...alert,
          hitCount: hits.length,
          firstLotsData: hits.slice(0, 3).map(({ id, photos }) => ({ id, photo: photos[0] })),
        })),
        count: call.query.get('requestCount') === 'true' ? user.alerts.length : undefined,
      };
    }),
    'POST /dozVesko/alert': mine((user, { body }) => {
      const query = String(body.query ?? '').trim();
      if (!query) throw new Refusal(400, 'register.alert.query.empty');
      if (user.alerts.some((alert) => alert.query.toLowerCase() === query.toLowerCase()))
        throw new Refusal(409, 'register.alert.resource.exists');
      const alert = { id: house.nextId(), query, categs: body.categories, hits: [] };
      // Put in front, so the newest alert leads the first page.
      user.alerts.unshift(alert);
      return { alertId: alert.id };
    }),
    'PATCH /dozVesko/alert/{id}': mine((user, call) => {
      const alert = alertOf(user, call.id('id'));
      const { query = alert.query, categs = alert.categs } = call.body.alert ?? {};
      Object.assign(alert, { query, categs });
      return { alert: { id: alert.id, query, categs } };
    }),
    'DELETE /dozVesko/alert/{id}': mine((user, call) => {
      const alert = alertOf(user, call.id('id'));
      user.alerts = user.alerts.filter((one) => one !== alert);
      return {};
    }),
    'GET /dozVesko/alert/{id}/hits': mine((user, call) => ({
      lots: cards(from(alertOf(user, call.id('id')).hits, call), call),
    })),
    'POST /alert/remove-hits': mine((user, { body }) => {
      for (const { alertId, lotId } of body.hits ?? []) {
        const alert = user.alerts.find(({ id }) => id === alertId);
        if (alert) alert.hits = alert.hits.filter(({ id }) => id !== lotId);
      }
      return {};
    }),

    'POST /lot/report': mine((_, { body }) => {
      house.sales.lot(body.lotId);
      return {};
    }),
    'POST /transport/quote/tpkg': mine((user, { body }) => {
      const abroad = !['75', undefined, ''].includes(user.record.countryDeliv ?? user.record.country);
      const free = body.lotsIds?.some((id: number) => house.sales.lot(id).num === 2);
      return { tax_included_price: free ? '0' : abroad ? '1 234,50' : '48,90' };
    }),
  };
}
