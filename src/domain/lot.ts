import type { DozLot, DozLotCard } from '#backend/api/lot';
import { estimatesToString } from '#l10n/money';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { getPhotosAccordingToCensorship, toCensorship, type Viewer } from './censorship';
import { getLabel } from './lot-label';

type AnyLot = DozLot | DozLotCard;

/** The number as it stands in the catalogue, for example 12-bis. */
export function lotNumber({ num_, sous }: { readonly num_?: number; readonly sous?: string }): string {
  return `${num_ ?? ''}${sous ? `-${sous}` : ''}`;
}

/** Without a room: it ends by itself, at a time of its own. */
export const isTimed = ({ saleType }: AnyLot) => saleType.name === 'ONLINE' || saleType.name === 'ENDLESS';

interface Dated<Lot> {
  readonly date?: number;
  rebuild(changes: { date?: number }): Lot;
}

/** A lot without a date takes its sale's. Zero is a date: it says that a timed lot is over. */
export const datedBy = <Lot extends Dated<Lot>>(lot: Lot, sale: { readonly date?: number } | undefined) =>
  lot.rebuild({ date: lot.date ?? sale?.date });

const soldAmount = (lot: AnyLot) => (lot.saleType.name === 'LIVE' ? lot.tenderingAmount : lot.result);

const isSold = (lot: AnyLot) => (soldAmount(lot) ?? 0) >= 1;

/**
 * When a timed lot ends, in Unix seconds; 0 once it has. Where the end is missing its date stands in until the socket
 * tells, unless the lot is sold.
 */
export const endOf = (lot: AnyLot) => lot.bidEndDate ?? (isSold(lot) ? 0 : (lot.date ?? 0));

/** The house clears the date of a timed lot that has ended. The clock never decides. */
const hasEnded = (lot: AnyLot) => (isTimed(lot) ? lot.date === 0 : lot.saleStatus.name === 'CLOSED');

function isLiveInProgress({ saleType, saleStatus, date }: AnyLot): boolean {
  if (saleType.name !== 'LIVE' || saleStatus.name === 'CLOSED') return false;
  return saleStatus.name === 'IN_PROGRESS' || (date !== undefined && date * 1000 < Date.now());
}

/** Nobody has won what closed below its reserve price, though the house may still name who led last. */
const isUnsold = (lot: AnyLot) => hasEnded(lot) && !isSold(lot) && lot.reserveNotReached === true;

export const DozLotExtension = {
  num: (lot: DozLot) => lotNumber(lot),
  soldAmount: (lot: DozLot) => soldAmount(lot),
  isSold: (lot: DozLot) => isSold(lot),
  isClosed: (lot: DozLot) => isSold(lot) || hasEnded(lot),
  /** Whether a user leads on the lot or has won it. */
  isHeldBy: (lot: DozLot, hashedId: string | undefined) =>
    hashedId !== undefined && hashedId === lot.currentWinner && !isUnsold(lot),
  isLiveInProgress: (lot: DozLot) => isLiveInProgress(lot),
  estimates: (lot: DozLot) => estimatesToString(lot.lowEstim, lot.highEstim, lot.currencyId),
  getPhotos: (lot: DozLot, { showsMature, language }: Viewer) =>
    getPhotosAccordingToCensorship(lot.photos, toCensorship(lot.censorship), { showsMature, language }),
};

export const DozLotCardExtension = {
  num: (card: DozLotCard) => lotNumber(card),
  soldAmount: (card: DozLotCard) => soldAmount(card),
  isSold: (card: DozLotCard) => isSold(card),
  /** Unlike a lot's page, a card is not closed by its price alone. */
  isClosed: (card: DozLotCard) => hasEnded(card),
  isLiveInProgress: (card: DozLotCard) => isLiveInProgress(card),
  label: (card: DozLotCard, { hideNum = false } = {}) =>
    getLabel(cleanHtmlTags(card.description ?? ''), hideNum ? undefined : lotNumber(card)),
  getPhoto: (card: DozLotCard, viewer: Viewer) =>
    getPhotosAccordingToCensorship(card.photo && [card.photo], toCensorship(card.censorship), viewer)[0],
};
