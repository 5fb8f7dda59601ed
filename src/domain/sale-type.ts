import type { DozLot, DozLotCard } from '#backend/api/lot';
import type { DozSale, DozSaleCard, DozSaleInfo } from '#backend/api/sale';

/** The kinds of sales that the app handles. */
export type SaleType = 'live' | 'online' | 'catalog' | 'endless';

const types: Partial<Record<string, SaleType>> = {
  LIVE: 'live',
  ONLINE: 'online',
  CATALOGUE: 'catalog',
  ENDLESS: 'endless',
};

/** Each model names the kind with an enum of its own, but in the same words. */
function convert(type: { readonly name: string } | undefined): SaleType {
  const known = type && types[type.name];
  if (!known) throw new TypeError(`Unknown sale type: ${type?.name ?? 'null'}`);
  return known;
}

export const SaleType = {
  fromDozSale: (sale: DozSale) => convert(sale.type),
  fromSaleCard: (card: DozSaleCard) => convert(card.type),
  fromDozLot: (lot: DozLot) => convert(lot.saleType),
  fromDozLotCard: (card: DozLotCard) => convert(card.saleType),
  fromSaleInfo: (info: DozSaleInfo) => convert(info.type),
};

/** Sales without a room, where the clock decides. */
export const isOnlineOrEndless = (type: SaleType) => type === 'online' || type === 'endless';
