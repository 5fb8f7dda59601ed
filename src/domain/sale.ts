import type { DozSale } from '#backend/api/sale';

const isCollectivity = (sale: DozSale) => sale.auctioneerCard.cpType?.name === 'COLLECTIVITY';

const hasBegun = ({ date, status }: DozSale) =>
  date !== undefined && date * 1000 < Date.now() && status?.name !== 'CLOSED';

export const SaleExtension = {
  isCollectivity,
  isDestocker: (sale: DozSale) => sale.auctioneerCard.cpType?.name === 'STOCKER',
  isLiveInProgress: (sale: DozSale) =>
    sale.type?.name === 'LIVE' && (sale.status?.name === 'IN_PROGRESS' || hasBegun(sale)),
  /** The lots of a timed sale have begun to end one after another. */
  isOnlineClosing: (sale: DozSale) => sale.type?.name === 'ONLINE' && hasBegun(sale),
  /** Public bodies sell under their own name. */
  label: (sale: DozSale) =>
    (isCollectivity(sale) && sale.auctioneerCard.link.auctioneerName) || sale.title || '',
};
