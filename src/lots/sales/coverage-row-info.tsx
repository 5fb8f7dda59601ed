/*
 * Builds a line of text from three stores keyed by the same sale id: the registration, the
 * remaining limit and whether coverage is active. Without active coverage nothing renders.
 * Otherwise the limit or the insufficient wording appears, followed either by a link to the
 * raiseLimit door or, before the deposit start date, by a hint naming that date.
 */
import { useDoor } from '#domain/doors';
import { formatToLongDateFromInt } from '#l10n/dates';
import { getCurrencySymbol } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { getSaleRegistrationProvider, RegistrationExtension } from '#stores/bidding/registrations';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelAnimatedAmountLabel } from '#theme/motion/animated-amount-label';
import styles from './coverage-row-info.module.css';

/** Beside an amount that is about to be bid: what the sale still lets the user bid, and the way to more. */
export function CoverageRowInfo({ saleId }: { saleId: number }) {
  const s = useTexts();
  const raiseLimit = useDoor('raiseLimit');
  const registration = dataOf(useWatch(getSaleRegistrationProvider(saleId)));
  const limit = useWatch(remainingLimitProvider(saleId)) ?? 0;
  // This hook sits in the condition but still runs on every render, because no return comes before
  // it.
  if (!useWatch(isCoverageActiveProvider(saleId))) return null;
  const start = registration?.depositStartDate;
  // No registration or no start date counts as open. The assertion holds because a defined start
  // can only come from a loaded registration, and when isOpen is false start is known to be a
  // number, which the hint below needs.
  const isOpen = start === undefined || RegistrationExtension.isAfterDepositStartDate(registration!);
  return (
    <div className={styles.info}>
      <div className={styles.row}>
        {limit < 0 ? (
          <VantorelLabel text={s.insufficientLimit} size="paragraph500" />
        ) : (
          <span className={styles.limit}>
            <VantorelLabel text={s.yourCoverage} size="paragraph500" />
            <VantorelAnimatedAmountLabel
              amount={limit}
              currencySymbol={getCurrencySymbol()}
              size="paragraph500"
              fontWeight={500}
            />
          </span>
        )}
        {isOpen && (
          <Tap className={styles.modify} onTap={() => void raiseLimit(saleId)}>
            <VantorelLabel text={s.modify} size="paragraph500" underline />
          </Tap>
        )}
      </div>
      {!isOpen && (
        <IconLabel
          leadingIcon="information"
          iconSize={4}
          spacing={4}
          label={s.coverageIncreaseStartDateHint(formatToLongDateFromInt(start, s))}
          labelSize="paragraph500"
        />
      )}
    </div>
  );
}
