import { useState } from 'react';
import type { LotContext } from '#domain/lot-context';
import { formatMoney } from '#l10n/money';
import { useWatch } from '#state/react';
import { autobidAmountValidationProvider } from '#stores/bidding/autobid-amount';
import { userOrderForLot } from '#stores/bidding/user-bids';

export const autobidOf = ({ id: lotId, saleId, saleType }: LotContext) =>
  autobidAmountValidationProvider({ lotId, saleId, saleType });

/** The user's automatic bid on a lot, and what leads it on. */
export function useAutobid(lot: LotContext) {
  const provider = autobidOf(lot);
  return { state: useWatch(provider), notifier: useWatch(provider.notifier) };
}

/** The user's order. It stays in sight while the sheet closes, when it may be cancelled already. */
export function useHeldAmount(lot: LotContext): string {
  const order = useWatch(userOrderForLot(lot.id));
  const [last, setLast] = useState(order ?? 0);
  if (order !== undefined && order !== last) setLast(order);
  return formatMoney(order ?? last, lot.currency);
}
