/*
 * Turns the remaining limit of one sale into the label of an outlined button, and a tap passes the
 * same sale id to the raiseLimit door.
 */
import { useDoor } from '#domain/doors';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { VantorelButton } from '#theme/controls/button';

/** Tells up to what amount the user may still bid in a sale, and leads to raising it. */
export function CoverageButton({ saleId, backgroundColor }: { saleId: number; backgroundColor?: string }) {
  const s = useTexts();
  const raiseLimit = useDoor('raiseLimit');
  const isActive = useWatch(isCoverageActiveProvider(saleId));
  // An unknown limit counts as 0, so it reads as an amount; the insufficient wording needs a limit
  // below zero.
  const limit = useWatch(remainingLimitProvider(saleId)) ?? 0;
  // Returns after the hooks, so their order holds when coverage switches on or off.
  if (!isActive) return null;
  return (
    <VantorelButton
      type="outlined"
      size="expanded"
      label={limit < 0 ? s.insufficientLimit : `${s.coverage} ${formatMoney(limit)}`}
      trailingIcon="plus"
      backgroundColor={backgroundColor}
      onTap={() => void raiseLimit(saleId)}
    />
  );
}
