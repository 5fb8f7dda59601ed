/*
 * Shows the written parts of a live sale, its terms and its title with description, both read from
 * the sale's provider and redrawn as it changes.
 */
import { useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { SafeHtml } from '#theme/basics/safe-html';
import { liveSaleProvider } from './live-providers';
import styles from './sale-information.module.css';

/** The sale's terms, as the auctioneer wrote them. */
export function LiveSaleTerms({ saleId }: { saleId: number }) {
  const conditions = useWatch(liveSaleProvider(saleId), (sale) => sale?.conditions);
  return <SafeHtml text={conditions ?? ''} />;
}

export function SaleInformationSection({ saleId }: { saleId: number }) {
  // Until there is a sale the empty object lets both names be undefined, and the section renders
  // as an empty block.
  const { title, description } = useWatch(liveSaleProvider(saleId)) ?? {};
  return (
    <div className={styles.texts}>
      {title && <VantorelLabel as="h2" text={title} size="paragraph500" />}
      {description && <VantorelLabel as="p" text={description} size="paragraph600" />}
    </div>
  );
}
