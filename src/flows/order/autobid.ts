import type { LotContext } from '#domain/lot-context';
import { useWatch } from '#state/react';
import { autobidAmountValidationProvider } from '#stores/bidding/autobid-amount';

export const autobidOf = ({ id: lotId, saleId, saleType }: LotContext) =>
  autobidAmountValidationProvider({ lotId, saleId, saleType });

/** The user's automatic bid on a lot, and what leads it on. */
export function useAutobid(lot: LotContext) {
  const provider = autobidOf(lot);
  return { state: useWatch(provider), notifier: useWatch(provider.notifier) };
}
