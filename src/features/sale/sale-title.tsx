/*
 * Puts the state of a sale in the title bar and adds a countdown while an online sale runs.
 * titleOf picks the text, and SaleTitle compares it with the online title to decide on the timer,
 * so the two have to change together. A redraw at the sale's date lets the text move on to the
 * closing phase.
 */
import type { DozSale } from '#backend/api/sale';
import { SaleExtension } from '#domain/sale';
import { formatToSmallDate, fromUtcTimestamp } from '#l10n/dates';
import { type S, useTexts } from '#l10n/s';
import { OnlineTimer } from '#lots/tiles/online-timer';
import { VantorelLabel } from '#theme/basics/label';
import { useRedrawAt } from '#theme/pages/redraw-at';
import styles from './sale-title.module.css';

/** Says how the sale stands, rather than what it is called. */
export function SaleTitle({ sale }: { sale: DozSale }) {
  const s = useTexts();
  const { date } = sale;
  useRedrawAt(date === undefined ? undefined : date * 1000);
  const title = titleOf(sale, s);
  return (
    <h1 className={styles.title}>
      <VantorelLabel text={title} size="button500" medium maxLines={1} overflow="ellipsis" />
      {title === s.onlineSaleTitle && date !== undefined && <OnlineTimer endTime={date} size="button500" />}
    </h1>
  );
}

/**
 * The first match wins: a collectivity keeps its title even when closed, and a closed sale needs
 * no date. The sale's own title, or an empty text, remains for undated sales and for types other
 * than ONLINE and LIVE.
 */
function titleOf(sale: DozSale, s: S): string {
  const { date, status, type, title = '' } = sale;
  if (SaleExtension.isCollectivity(sale)) return s.collectivitySaleTitle;
  if (status?.name === 'CLOSED') return s.closedSaleTitle;
  if (date === undefined) return title;
  if (type?.name === 'ONLINE') {
    return SaleExtension.isOnlineClosing(sale) ? s.onlineSaleClosingTitle : s.onlineSaleTitle;
  }
  return type?.name === 'LIVE' ? s.liveSaleTitle(formatToSmallDate(fromUtcTimestamp(date))) : title;
}
