import { useState } from 'react';
import type { LotContext } from '#domain/lot-context';
import { formatMoney } from '#l10n/money';
import { useWatch } from '#state/react';
import { autobidAmountValidationProvider } from '#stores/bidding/autobid-amount';

export const autobidOf = ({ id: lotId, saleId, saleType }: LotContext) =>
  autobidAmountValidationProvider({ lotId, saleId, saleType });

/** The user's automatic bid on a lot, and what leads it on. */
export function useAutobid(lot: LotContext) {
  const provider = autobidOf(lot);
  return { state: useWatch(provider), notifier: useWatch(provider.notifier) };
}

/** What the user has placed, as it stood when the step was opened. */
export function useHeldAmount(lot: LotContext): string {
  const { state } = useAutobid(lot);
  const [amount] = useState(state.kind === 'notInitialize' ? 0 : state.amount);
  return formatMoney(amount, lot.currency);
}
