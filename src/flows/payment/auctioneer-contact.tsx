/*
 * Shows the name and contact links of the auctioneer behind a sale, with a loader while the sale
 * loads and a retry that loads it anew after an error.
 */
import { ContactLinks } from '#lots/contact-links';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { VantorelLabel } from '#theme/basics/label';
import { ErrorLayout } from '#theme/pages/error-layout';
import { StepLoader } from '../step-layout';
import styles from './cards.module.css';

/** For what only the auctioneer can do in person: some take no payments here. */
export function AuctioneerContact({ saleId }: { saleId: number }) {
  const container = useContainer();
  const sale = useWatch(saleProvider(saleId));
  // The empty object keeps the destructuring from throwing while there is no sale or no auctioneer
  // card. The name is then left out, and `ContactLinks` gets undefined for both phone and email.
  const { link, telephone, emailContact } = dataOf(sale)?.auctioneerCard ?? {};
  return (
    <>
      {sale.kind === 'loading' && <StepLoader />}
      {sale.kind === 'error' && <ErrorLayout onRetry={() => container.invalidate(saleProvider(saleId))} />}
      {link?.auctioneerName && (
        <VantorelLabel
          as="p"
          text={cleanHtmlTags(link.auctioneerName).toUpperCase()}
          size="paragraph400"
          medium
        />
      )}
      <div className={styles.contact}>
        <ContactLinks phone={telephone} email={emailContact} />
      </div>
    </>
  );
}
