/*
 * Shows the card of the sale that a lot belongs to, under a title that can name the kind of
 * seller. The way to the sale depends on how the page was reached: back if it was opened from
 * there, otherwise forward to the sale's page.
 */
import { Fragment } from 'react';
import type { DozLot } from '#backend/api/lot';
import { configurationProvider, Flavor } from '#configuration/configuration';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { useTexts } from '#l10n/s';
import { SaleCard } from '#lots/sales/sale-card';
import { useNavigator, useParams } from '#navigation/react';
import { useWatch } from '#state/react';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelLabel } from '#theme/basics/label';
import styles from './lot-content.module.css';

/** The sale that the lot belongs to, and the way there; nothing for a kind that the app doesn't handle. */
export function ParentSaleDescription({ lot }: { lot: DozLot }) {
  const navigator = useNavigator();
  const isFromSale = useParams('LotDetailsLayout').shouldBack;
  const title = useTitle(lot);
  return showable([lot], SaleContext.fromDozLot).map((sale) => (
    <Fragment key={sale.id}>
      <VantorelDivider />
      <section className={styles.parent}>
        <VantorelLabel text={title} size="title100" medium as="h2" />
        <SaleCard
          sale={sale}
          displayIfVisited={false}
          displayRegistrationCta={false}
          onTap={() => {
            // Going forward here would put a second page of the same sale on top of the first.
            if (isFromSale) navigator.pop();
            else void navigator.goTo('SaleDetailsPage', { saleId: lot.saleId });
          }}
        />
      </section>
    </Fragment>
  ));
}

/** The second brand says what kind of seller it is. */
function useTitle(lot: DozLot): string {
  const s = useTexts();
  const isCorvalet = useWatch(configurationProvider, ({ flavor }) => flavor === Flavor.corvaletLive);
  // Keyed by the name of the seller's type as the backend sends it. Partial, because other names
  // can come.
  const titles: Partial<Record<string, string>> = {
    CP: s.salePublic,
    STOCKER: s.saleStocker,
    COLLECTIVITY: s.saleCollectivity,
  };
  // False for the first brand, and undefined when the auctioneer, its type or a title for it is
  // absent; each of these ends in the general title below.
  const title = isCorvalet && titles[lot.saleInfo.auctioneerCard?.cpType?.name ?? ''];
  return title ? title.toUpperCase() : s.lotDetailParentSaleTitle;
}
