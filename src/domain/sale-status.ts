/*
 * Turns the status that each backend model carries into one of the app's four words. A missing or
 * unlisted name throws a TypeError, so callers get a known status or an exception, never
 * undefined.
 */
import type { DozLotLive } from '#backend/api/live-lot';
import type { DozLot, DozLotCard } from '#backend/api/lot';
import type { DozSale, DozSaleCard } from '#backend/api/sale';

export type SaleStatus = 'created' | 'inProgress' | 'paused' | 'closed';

/**
 * Partial makes a lookup count as possibly undefined, which forces the check in convert.
 */
const statuses: Partial<Record<string, SaleStatus>> = {
  CREATED: 'created',
  IN_PROGRESS: 'inProgress',
  PAUSED: 'paused',
  CLOSED: 'closed',
};

function convert(status: { readonly name: string } | undefined): SaleStatus {
  const known = status && statuses[status.name];
  if (!known) throw new TypeError(`Unknown sale status: ${status?.name ?? 'null'}`);
  return known;
}

export const SaleStatus = {
  fromDozSale: (sale: DozSale) => convert(sale.status),
  fromDozSaleCard: (card: DozSaleCard) => convert(card.status),
  fromDozLot: (lot: DozLot) => convert(lot.saleStatus),
  fromDozLotCard: (card: DozLotCard) => convert(card.saleStatus),
  fromDozLotLive: (lot: DozLotLive) => convert(lot.saleStatus),
};
