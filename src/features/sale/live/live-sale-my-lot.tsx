/*
 * Shows the user's own lots of a sale as one of four views: a shimmer while they load, an error
 * with a retry, a text when there are none, or the list of tiles. The sale itself comes from a
 * second provider and is used to date the cards before they become lots.
 */
import { datedBy } from '#domain/lot';
import { LotContext } from '#domain/lot-context';
import { showable } from '#domain/showable';
import { useTexts } from '#l10n/s';
import { lotKeys } from '#lots/lists/lot-keys';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { myLotsForSaleProvider } from '#stores/catalogue/sale';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { LiveLotTile } from './live-lot-tile';
import styles from './live-lots-section.module.css';
import { liveSaleProvider } from './live-providers';
import { LoadingLot } from './other-layouts';

/** The lots of the sale that the user follows or has an order on. */
export function LiveSaleMyLot({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  const answer = useWatch(myLotsForSaleProvider(saleId));
  const cards = dataOf(answer);
  const sale = useWatch(liveSaleProvider(saleId));
  // The second half covers a retry after an error: nothing is known yet, but an answer is on its
  // way, so the shimmer replaces the error.
  if (answer.kind === 'loading' || (!cards && answer.isLoading)) {
    return (
      <div className={styles.message} aria-busy>
        <ShimmerText height="var(--size200)" />
        <LoadingLot />
      </div>
    );
  }
  // Asks for the cards and not for the error kind, so cards that are still held stay on screen
  // when a later load fails.
  if (!cards) {
    return (
      <div className={styles.message}>
        <VantorelLabel
          text={s.errorFavoritesList}
          size="paragraph500"
          color={colors.grey200}
          textAlign="center"
        />
        <VantorelButton
          type="outlined"
          size="expanded"
          label={s.retry}
          onTap={() => container.invalidate(myLotsForSaleProvider(saleId))}
        />
      </div>
    );
  }
  if (cards.length === 0) {
    return (
      <div className={styles.message}>
        <VantorelLabel as="h2" text={s.emptySavedLotsListTitle} size="titleEdito" medium />
        <VantorelLabel as="p" text={s.emptySavedLotsListDescription} size="paragraph500" />
      </div>
    );
  }
  const lots = showable(cards, (card) => LotContext.fromDozLotCard(datedBy(card, sale)));
  // Keys and lots are matched by index below, so the keys must come from this same array in this
  // same order, not from `cards`.
  const keys = lotKeys(lots.map(({ id }) => id));
  return (
    <ul className={styles.few}>
      {lots.map((lot, index) => (
        <li key={keys[index]}>
          <LiveLotTile saleId={lot.saleId} lot={lot} />
        </li>
      ))}
    </ul>
  );
}
