import type { Address } from '#backend/api/address';
import type { AuctioneerCard } from '#backend/api/auctioneer';
import type { DozLot } from '#backend/api/lot';
import type { DozPhoto } from '#backend/api/photo';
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
  static fromDozLot(lot: DozLot): SaleContext {
    const { saleInfo } = lot;
    return new SaleContext({
      id: saleInfo.saleId,
      title: saleInfo.title ?? '',
      coverPhoto: saleInfo.coverPhoto,
      type: SaleType.fromSaleInfo(saleInfo),
      status: SaleStatus.fromDozLot(lot),
      date: needed(saleInfo.date, 'date'),
      fees: lot.fees ?? 0,
      auctioneerCard: saleInfo.auctioneerCard,
      registrationMaxDate: saleInfo.registrationConstraints?.maxDate,
      address: saleInfo.address,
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
