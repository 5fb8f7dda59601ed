/*
 * Pins down how lots, cards and sales are judged closed, sold or in progress, and how their
 * contexts, labels and pictures come out. The builders make a live lot in progress, dated exactly
 * at the faked present, and each test overrides just the fields it is about. Several cases check
 * the same data through both the extensions and the contexts, because the two deliberately give
 * different answers in places.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DozLotLive, DozLotLiveSaleStatusEnum } from '#backend/api/live-lot';
import {
  DozLotCardSaleStatusEnum as CardStatus,
  DozLotCardSaleTypeEnum as CardType,
  DozLotCensorshipEnum as Censored,
  DozLot,
  DozLotCard,
  DozLotCardTransportSizeEnum,
  DozLotTransportSizeEnum,
  DozLotSaleStatusEnum as Status,
  DozLotSaleTypeEnum as Type,
} from '#backend/api/lot';
import { DozSaleCard, DozSaleCardStatusEnum, DozSaleCardTypeEnum } from '#backend/api/sale';
import { getPhotosAccordingToCensorship } from './censorship';
import { DozLotCardExtension, DozLotExtension } from './lot';
import { LotContext } from './lot-context';
import { getLabel } from './lot-label';
import { SaleContext } from './sale-context';
import { showable } from './showable';

/**
 * In seconds, like the dates of lots and sales; the fake clock below takes milliseconds.
 */
const now = 1_800_000_000;

type Lot = Parameters<typeof DozLot.build>[0];
type Card = Parameters<typeof DozLotCard.build>[0];

/**
 * The overrides are spread last, so an explicit `date: undefined` removes the default date.
 */
const lot = (fields: Partial<Lot> = {}) =>
  DozLot.build({
    auctioneerId: 1,
    id: 7,
    saleId: 3,
    slug: 'chair',
    saleInfo: { saleId: 3, date: now },
    saleStatus: Status.IN_PROGRESS,
    saleType: Type.LIVE,
    transportSize: DozLotTransportSizeEnum.S,
    date: now,
    ...fields,
  });
const card = (fields: Partial<Card> = {}) =>
  DozLotCard.build({
    auctioneerId: 1,
    id: 7,
    saleId: 3,
    slug: 'chair',
    saleStatus: CardStatus.IN_PROGRESS,
    saleType: CardType.LIVE,
    transportSize: DozLotCardTransportSizeEnum.S,
    date: now,
    ...fields,
  });

beforeEach(() => vi.useFakeTimers({ now: now * 1000 }));
afterEach(() => vi.useRealTimers());

test('a lot is closed by its price, by the house, or by the room, never by the clock', () => {
  // A timed lot is priced by `result`, so the 1500 counts for the live lot below but not for this
  // one.
  const online = { saleType: Type.ONLINE, tenderingAmount: 1500, result: 0 };
  const sold = lot({ tenderingAmount: 1500, result: 0 });
  expect([DozLotExtension.soldAmount(sold), DozLotExtension.isClosed(sold)]).toEqual([1500, true]);
  expect(DozLotExtension.isSold(lot(online))).toBe(false);
  // A date of 1 is long past by the clock, yet the lot stays open; only exactly 0 ends it, and a
  // missing date does not.
  expect(DozLotExtension.isClosed(lot({ ...online, date: 1 }))).toBe(false);
  expect(DozLotExtension.isClosed(lot({ ...online, date: 0 }))).toBe(true);
  expect(DozLotExtension.isClosed(lot({ ...online, date: undefined }))).toBe(false);

  const soldCard = card({ tenderingAmount: 1500 });
  // The card's status is still in progress, so its price makes it sold but not closed. The context
  // built from the same card does count the price.
  expect([DozLotCardExtension.isSold(soldCard), DozLotCardExtension.isClosed(soldCard)]).toEqual([
    true,
    false,
  ]);
  expect(LotContext.fromDozLotCard(soldCard).isClosed).toBe(true);
  expect(LotContext.fromDozLotCard(card({ saleType: CardType.ONLINE, date: 0 })).isClosed).toBe(true);
});

test('a lot that closes below its reserve price has no winner, whomever the house names', () => {
  const ended = { saleType: Type.ONLINE, date: 0, currentWinner: 'me' };
  const isMine = (fields: Partial<Lot>) => DozLotExtension.isHeldBy(lot({ ...ended, ...fields }), 'me');
  // Ended, unsold and below the reserve: the named winner is ignored. A date that is not 0, or a
  // result of at least 1, lifts that in the next two cases.
  expect(isMine({ reserveNotReached: true })).toBe(false);
  expect(isMine({ reserveNotReached: true, date: now })).toBe(true);
  expect(isMine({ reserveNotReached: true, result: 90 })).toBe(true);
  // Where only the amount is missing.
  expect(isMine({})).toBe(true);
});

test('a timed lot without an end is taken to end at its date, unless it is sold', () => {
  const end = (fields: Partial<Lot>) =>
    LotContext.fromDozLot(lot({ saleType: Type.ONLINE, ...fields })).bidEndDate;
  // Without an end the lot's date stands in; a sale price turns that into 0; an end that is given
  // wins over both.
  expect([end({}), end({ result: 300 }), end({ result: 300, bidEndDate: 9 })]).toEqual([now, 0, 9]);
});

test('a live lot is in progress by its status, else by its date', () => {
  const created = { saleStatus: Status.CREATED };
  // One second either side of the present decides while the status is only "created"; without a
  // date the clock has no say.
  expect(DozLotExtension.isLiveInProgress(lot({ ...created, date: now - 1 }))).toBe(true);
  expect(DozLotExtension.isLiveInProgress(lot({ ...created, date: now + 1 }))).toBe(false);
  expect(DozLotExtension.isLiveInProgress(lot({ ...created, date: undefined }))).toBe(false);
  const closed = lot({ saleStatus: Status.CLOSED, date: now - 1 });
  expect(DozLotExtension.isLiveInProgress(closed)).toBe(false);
  const context = LotContext.fromDozLot(closed);
  // The extension lets the closed status overrule the date, whereas the context goes by the date
  // as well, so it reports both.
  expect([context.isClosed, context.isLiveInProgress]).toEqual([true, true]);
});

test('two contexts of a lot that differ only in bids are equal and share what is kept for them', () => {
  const one = LotContext.fromDozLot(lot({ currentBid: 10 }));
  const two = LotContext.fromDozLot(lot({ currentBid: 20, currentWinner: 'x' }));
  // Keys are strings, so `===` compares their content. Bid and winner are not part of the
  // identity; the description, changed below, is.
  expect([one.equals(two), one.toKey() === two.toKey()]).toEqual([true, true]);
  expect(one.equals(LotContext.fromDozLot(lot({ description: 'Table' })))).toBe(false);
  // A full lot without pictures keeps `undefined`, while a card without one gives an empty list.
  expect(one).toMatchObject({ currency: 'EUR', reserveReached: true, attributes: [], photos: undefined });
  expect(LotContext.fromDozLotCard(card()).photos).toEqual([]);
});

test('a lot of the room has no bids of its own', () => {
  const live = DozLotLive.build({ id: 7, date: now, saleStatus: DozLotLiveSaleStatusEnum.CREATED, num_: 3 });
  expect(LotContext.fromDozLotLive(live, 9, 20)).toMatchObject({
    saleId: 9,
    fees: 20,
    num: '3',
    saleType: 'live',
    saleStatus: 'created',
    currentBid: 0,
    bidEndDate: 0,
    reserveReached: true,
    attributes: [],
  });
});

test('a sale begins at its date, to the second, and keeps its identity when its status changes', () => {
  const sale = (fields: Partial<Parameters<typeof DozSaleCard.build>[0]>) =>
    SaleContext.fromSaleCard(
      DozSaleCard.build({
        saleId: 3,
        date: now,
        type: DozSaleCardTypeEnum.LIVE,
        status: DozSaleCardStatusEnum.CREATED,
        ...fields,
      }),
    );
  const closed = sale({ status: DozSaleCardStatusEnum.CLOSED });
  // A sale that starts this very second has begun, because its comparison includes equality; one
  // second later it has not.
  expect([sale({}).isLiveInProgress, sale({ date: now + 1 }).isLiveInProgress]).toEqual([true, false]);
  expect([closed.isLiveInProgress, closed.isClosed, closed.isCollectivity]).toEqual([false, true, false]);
  expect(sale({ type: DozSaleCardTypeEnum.ONLINE }).isOnlineClosing).toBe(true);
  expect([closed.equals(sale({})), closed.toKey() === sale({}).toKey()]).toEqual([true, true]);
});

test('what the app has no place for makes no context', () => {
  expect(() => LotContext.fromDozLot(lot({ saleType: Type.COURANTE }))).toThrow(
    'Unknown sale type: COURANTE',
  );
  // The builder's sale info carries no type, hence the null in the message.
  expect(() => SaleContext.fromDozLot(lot())).toThrow('Unknown sale type: null');
  expect(() => LotContext.fromDozLot(lot({ date: undefined }))).toThrow('date');
  // The lot that throws is dropped and the others keep their order.
  const lots = [lot({ id: 1 }), lot({ id: 2, saleType: Type.COURANTE }), lot({ id: 3 })];
  expect(showable(lots, LotContext.fromDozLot).map(({ id }) => id)).toEqual([1, 3]);
});

test('labels', () => {
  const s = { lotLabel: 'Lot' };
  // The first full stop ends the excerpt if it comes within the first 30 characters.
  expect(getLabel('Chair. Oak.', '12', s)).toBe('Lot 12 - Chair.');
  expect(getLabel('Oak chair', undefined)).toBe('Oak chair');
  // Exactly 30 characters fit uncut. With a full stop as the 31st, the stop comes too late and the
  // text is cut to 30 plus dots.
  expect(getLabel('x'.repeat(30), undefined)).toBe('x'.repeat(30));
  expect(getLabel(`${'x'.repeat(30)}.`, undefined)).toBe(`${'x'.repeat(30)}...`);
  expect(DozLotCardExtension.label(card({ num_: 7, sous: 'b', description: 'Vase' }))).toBe('7-b - Vase');
  // Entities are decoded before the cut: "Coffret & nécessaire de voyage" is exactly 30
  // characters, which the coded text would exceed much earlier.
  const coded = 'Coffret &amp; n&eacute;cessaire de voyage en cuir';
  expect(DozLotCardExtension.label(card({ num_: 7, description: coded }))).toBe(
    '7 - Coffret & nécessaire de voyage...',
  );
  // With neither number nor suffix the result is empty, without a stray dash.
  expect(DozLotCardExtension.num(card({ sous: '' }))).toBe('');
});

test('who sees which pictures', () => {
  const photos = [{ path: 'a.jpg' }];
  // The language "de" has no notice of its own, so the English picture is expected unless a case
  // asks for French.
  const seen = (censorship: Censored, viewer = {}) =>
    getPhotosAccordingToCensorship(lot({ photos }).photos, censorship.name as never, {
      showsMature: false,
      language: 'de',
      ...viewer,
    }).map(({ path }) => path);
  // This category hides everything, even from a viewer who chose to see mature content.
  expect(seen(Censored.nazi, { showsMature: true })).toEqual([]);
  expect(seen(Censored.withdrawn)).toEqual(['a.jpg']);
  expect(seen(Censored.mature)).toEqual(['icon-img-mature-en.png']);
  expect(seen(Censored.mature, { language: 'fr' })).toEqual(['icon-img-mature-fr.png']);
  expect(seen(Censored.mature, { isVerified: true })).toEqual(['mature.jpg', 'a.jpg']);
  expect(seen(Censored.mature, { showsMature: true })).toEqual(['a.jpg']);
  const viewer = { isVerified: true, showsMature: false, language: 'de' };
  // `DozLotExtension.getPhotos` hands on only the choice and the language, so being verified
  // changes nothing here and the notice stands alone.
  const [only] = DozLotExtension.getPhotos(lot({ photos, censorship: Censored.mature }), viewer);
  expect(only?.path).toBe('icon-img-mature-en.png');
});
