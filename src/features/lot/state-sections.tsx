/*
 * Two alternative bodies for a lot, both built from the lot they are given and stacked in the same
 * section style. The first shows fees, estimates and the sale date for a lot without online
 * bidding here; the second shows the outcome, the price and the sale's fee rate. Neither keeps
 * state, but the closed one also watches the user's hashed id, so its wording and colours follow a
 * change of user.
 */
import type { DozLot } from '#backend/api/lot';
import { hashedIdProvider } from '#backend/session';
import { DozLotExtension } from '#domain/lot';
import { fromUtcTimestamp, toLabel } from '#l10n/dates';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { IconLabelLine } from '#lots/tiles/icon-label-line';
import { useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { Estimates, FeesInformation, FeesRow } from './fees';
import styles from './lot-sections.module.css';

/** A lot that is still to be sold in a room, or that this user cannot bid on. */
export function RegularLotSection({ lot, isProfessional }: { lot: DozLot; isProfessional: boolean }) {
  const s = useTexts();
  // When this yields nothing, the whole calendar line is left out and no blank date is shown.
  const date = fromUtcTimestamp(lot.date);
  return (
    <div className={styles.section}>
      <FeesRow lot={lot} />
      <Estimates lot={lot} />
      {date && (
        <IconLabelLine
          size="paragraph500"
          icon="calendarBlank"
          text={s.liveSaleTitle(toLabel(date, s, { withDayName: true, withYear: true, withHour: true }))}
        />
      )}
      {lot.forProsOnly && !isProfessional && (
        <div className={styles.forPros}>
          <VantorelIcon icon="userCircle" />
          <VantorelLabel text={s.forPro} size="paragraph500" />
        </div>
      )}
    </div>
  );
}

/** What became of a lot. */
export function ClosedLotSection({ lot }: { lot: DozLot }) {
  const s = useTexts();
  // Compares the lot's holder with the current user's hashed id; the result picks both the wording
  // and the success colour below.
  const isWon = DozLotExtension.isHeldBy(lot, useWatch(hashedIdProvider));
  const isSold = DozLotExtension.isSold(lot);
  // Winning is tested first, because a lot that this user won may count as sold too and would
  // otherwise read as sold to just anybody. The amount beside the text depends on isSold alone.
  const result = () => {
    if (isWon) return s.lotWonBidEmptyAmount;
    return isSold ? s.tendered : s.tagLotNoSold;
  };
  return (
    <div className={styles.section}>
      <div className={styles.row}>
        <Estimates lot={lot} />
        <IconLabelLine size="paragraph500" icon="timer" text={s.tagClosedBid} />
      </div>
      <div className={styles.row}>
        <VantorelLabel text={result()} size="paragraph500" color={isWon ? colors.success : colors.grey200} />
        {isSold && (
          <VantorelLabel
            text={formatMoney(DozLotExtension.soldAmount(lot)!, lot.currencyId || undefined)}
            size="paragraph500"
            medium
            color={isWon ? colors.success : colors.textPrimary}
          />
        )}
      </div>
      <div className={styles.row}>
        <FeesInformation lot={lot} text={s.tagSaleFees} color={colors.grey200} />
        <VantorelLabel text={`${lot.saleFees ?? 0}%`} size="paragraph500" />
      </div>
    </div>
  );
}
