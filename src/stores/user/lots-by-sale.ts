import type { DozLotCard } from '#backend/api/lot';
import type { DozSaleCard } from '#backend/api/sale';

/** One section of the user's lots. */
export interface LotsBySale {
  readonly saleId: number;
  readonly sale?: DozSaleCard;
  readonly lots: readonly DozLotCard[];
}
