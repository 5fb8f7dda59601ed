import type { Address } from '#backend/api/address';
import type { AuctioneerCard } from '#backend/api/auctioneer';
import type { DozLot } from '#backend/api/lot';
import type { DozPhoto } from '#backend/api/photo';
import type { DozSale, DozSaleCard, DozSaleInfo } from '#backend/api/sale';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { context, needed } from './context';
import { SaleStatus } from './sale-status';
import { SaleType } from './sale-type';

interface Fields {
  id: number;
  title: string;
  coverPhoto: DozPhoto | undefined;
  type: SaleType;
  status: SaleStatus;
  /** The sale's start in seconds since the epoch. */
  date: number;
  fees: number;
  auctioneerCard: AuctioneerCard | undefined;
  registrationMaxDate: number | undefined;
  address: Address | undefined;
}

/** What all the house's shapes of a sale say in the same words. */
const common = (sale: DozSale | DozSaleCard | DozSaleInfo) => ({
  id: sale.saleId,
  title: cleanHtmlTags(sale.title ?? ''),
  coverPhoto: sale.coverPhoto,
  date: needed(sale.date, 'date'),
  auctioneerCard: sale.auctioneerCard,
  registrationMaxDate: sale.registrationConstraints?.maxDate,
  address: sale.address,
});

/** A sale as tiles, headers and dialogs see it, whatever the house's answer it came from. */
export class SaleContext extends context<Fields>([
  'id',
  'title',
  'coverPhoto',
  'type',
  'date',
  'fees',
  'auctioneerCard',
]) {
  static fromDozSale(sale: DozSale): SaleContext {
    return new SaleContext({
      ...common(sale),
      type: SaleType.fromDozSale(sale),
      status: SaleStatus.fromDozSale(sale),
      fees: sale.fees ?? 0,
    });
  }

  static fromSaleCard(card: DozSaleCard): SaleContext {
    return new SaleContext({
      ...common(card),
      type: SaleType.fromSaleCard(card),
      status: SaleStatus.fromDozSaleCard(card),
      fees: card.fees ?? 0,
    });
  }

  static fromDozLot(lot: DozLot): SaleContext {
    return new SaleContext({
      ...common(lot.saleInfo),
      type: SaleType.fromSaleInfo(lot.saleInfo),
      status: SaleStatus.fromDozLot(lot),
      fees: lot.fees ?? 0,
    });
  }

  private get hasBegun(): boolean {
    return Date.now() >= this.date * 1000;
  }

  get isClosed(): boolean {
    return this.status === 'closed';
  }

  get isLiveInProgress(): boolean {
    return this.type === 'live' && !this.isClosed && (this.status === 'inProgress' || this.hasBegun);
  }

  /** The lots of a timed sale have begun to end one after another. */
  get isOnlineClosing(): boolean {
    return this.type === 'online' && !this.isClosed && this.hasBegun;
  }

  get isCollectivity(): boolean {
    return this.auctioneerCard?.cpType?.name === 'COLLECTIVITY';
  }
}
