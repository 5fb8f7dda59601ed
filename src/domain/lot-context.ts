/*
 * Brings three shapes of a lot into one set of fields, with defaults filled in, so that closing,
 * progress, label and pictures are worked out in one way. Each factory spreads the shared fields
 * first and then adds what differs by shape. Equality and key come from the base class and cover
 * only the listed identity fields, so two equal contexts may still differ in bids, winner or sold
 * amount.
 */
import type { DozLotLive } from '#backend/api/live-lot';
import {
  type DozLot,
  type DozLotCard,
  type LabeledAttribute,
  LabeledAttributeTypeEnum,
} from '#backend/api/lot';
import type { DozPhoto } from '#backend/api/photo';
import { estimatesToString } from '#l10n/money';
import type { S } from '#l10n/s';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { type Censorship, getPhotosAccordingToCensorship, toCensorship, type Viewer } from './censorship';
import { context, needed } from './context';
import { DozLotCardExtension, DozLotExtension, endOf, lotNumber } from './lot';
import { getLabel } from './lot-label';
import { SaleStatus } from './sale-status';
import { isOnlineOrEndless, SaleType } from './sale-type';

interface Fields {
  id: number;
  saleId: number;
  num: string;
  description: string;
  lowEstim: number | undefined;
  highEstim: number | undefined;
  photos: readonly DozPhoto[] | undefined;
  saleType: SaleType;
  saleStatus: SaleStatus;
  /** Seconds since the epoch. */
  date: number;
  fees: number;
  currency: string;
  censorship: Censorship;
  forProsOnly: boolean;
  /**
   * For a live lot the tendering amount, for a timed one the result; zero counts as not sold.
   */
  soldAmount: number | undefined;
  currentBid: number;
  nextBid: number;
  currentWinner: string;
  /**
   * In seconds; 0 once a timed lot is over, and for a lot that comes from the live room.
   */
  bidEndDate: number;
  reserveReached: boolean;
  attributes: readonly LabeledAttribute[];
}

/** What all the house's shapes of a lot say in the same words. */
const common = (lot: DozLot | DozLotCard | DozLotLive) => ({
  num: lotNumber(lot),
  description: cleanHtmlTags(lot.description ?? ''),
  lowEstim: lot.lowEstim,
  highEstim: lot.highEstim,
  date: needed(lot.date, 'date'),
  currency: lot.currencyId ?? 'EUR',
  censorship: toCensorship(lot.censorship),
  forProsOnly: lot.forProsOnly ?? false,
  currentWinner: lot.currentWinner ?? '',
});

/** The bids of a timed sale. */
const bids = (lot: DozLot | DozLotCard) => ({
  id: lot.id,
  saleId: lot.saleId,
  currentBid: lot.currentBid ?? 0,
  nextBid: lot.nextBid ?? 0,
  bidEndDate: endOf(lot),
  reserveReached: !lot.reserveNotReached,
});

/** A lot as tiles, headers and dialogs see it, whatever the house's answer it came from. */
export class LotContext extends context<Fields>([
  'id',
  'description',
  'photos',
  'saleType',
  'saleStatus',
  'date',
  'fees',
  'currency',
]) {
  /**
   * Throws when the date is undefined or the sale type has no place in the app. A date of 0
   * passes, because for a timed lot it means that it is over.
   */
  static fromDozLot(lot: DozLot): LotContext {
    return new LotContext({
      ...common(lot),
      ...bids(lot),
      photos: lot.photos,
      saleType: SaleType.fromDozLot(lot),
      saleStatus: SaleStatus.fromDozLot(lot),
      fees: lot.fees ?? 0,
      soldAmount: DozLotExtension.soldAmount(lot),
      attributes: lot.attributes ?? [],
    });
  }

  static fromDozLotCard(card: DozLotCard): LotContext {
    return new LotContext({
      ...common(card),
      ...bids(card),
      photos: card.photo ? [card.photo] : [],
      saleType: SaleType.fromDozLotCard(card),
      saleStatus: SaleStatus.fromDozLotCard(card),
      fees: card.saleFees ?? 0,
      soldAmount: DozLotCardExtension.soldAmount(card),
      attributes: [],
    });
  }

  /**
   * The caller supplies the sale's id and fees. Bids and end are set to 0 and the reserve counts
   * as reached.
   */
  static fromDozLotLive(lot: DozLotLive, saleId: number, fees: number): LotContext {
    return new LotContext({
      ...common(lot),
      id: needed(lot.id, 'id'),
      saleId,
      photos: lot.photos,
      saleType: 'live',
      saleStatus: SaleStatus.fromDozLotLive(lot),
      fees,
      soldAmount: lot.tenderingAmount,
      currentBid: 0,
      nextBid: 0,
      bidEndDate: 0,
      reserveReached: true,
      attributes: [],
    });
  }

  /**
   * A price closes the lot whatever its type, also when it came from a card, where
   * `DozLotCardExtension.isClosed` ignores the price.
   */
  get isClosed(): boolean {
    if (this.soldAmount !== undefined && this.soldAmount > 0) return true;
    return isOnlineOrEndless(this.saleType) ? this.date === 0 : this.saleStatus === 'closed';
  }

  /**
   * The date alone is enough here, even with the status "closed", so this and `isClosed` can both
   * be true. The date is in seconds, hence the factor 1000.
   */
  get isLiveInProgress(): boolean {
    if (this.saleType !== 'live') return false;
    return this.saleStatus === 'inProgress' || Date.now() > this.date * 1000;
  }

  get estimates(): string | undefined {
    return estimatesToString(this.lowEstim, this.highEstim, this.currency);
  }

  get youtubeVideoIds(): string[] {
    return this.attributes
      .filter(({ type }) => type === LabeledAttributeTypeEnum.YTVIDEO)
      .flatMap(({ value }) => value ?? []);
  }

  label(s: Pick<S, 'lotLabel'>): string {
    return getLabel(this.description, this.num, s);
  }

  /**
   * Passes the whole viewer on, so a verified one gets the mature notice followed by the pictures,
   * unlike with `DozLotExtension.getPhotos`.
   */
  getPhotos(viewer: Viewer): readonly DozPhoto[] {
    return getPhotosAccordingToCensorship(this.photos, this.censorship, viewer);
  }
}
