import type { DozLot, DozLotCard } from '#backend/api/lot';

export type SaleStatus = 'created' | 'inProgress' | 'paused' | 'closed';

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
  fromDozLot: (lot: DozLot) => convert(lot.saleStatus),
  fromDozLotCard: (card: DozLotCard) => convert(card.saleStatus),
};
