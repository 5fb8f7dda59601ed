import type { DozLot } from '#backend/api/lot';
import { configurationProvider, Flavor } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { SaleCard } from '#lots/sales/sale-card';
import { useNavigator, useParams } from '#navigation/react';
import { useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import styles from './lot-content.module.css';

/** The sale that the lot belongs to, and the way there. */
export function ParentSaleDescription({ lot }: { lot: DozLot }) {
  const navigator = useNavigator();
  const isFromSale = useParams('LotDetailsLayout').shouldBack;
  return (
    <section className={styles.parent}>
      <VantorelLabel text={useTitle(lot)} size="title100" medium as="h2" />
      <SaleCard.fromDozLot
        lot={lot}
        onTap={() => {
          if (isFromSale) navigator.pop();
          else void navigator.goTo('SaleDetailsPage', { saleId: lot.saleId });
        }}
      />
    </section>
  );
}

/** The second brand says what kind of seller it is. */
function useTitle(lot: DozLot): string {
  const s = useTexts();
  const isCorvalet = useWatch(configurationProvider, ({ flavor }) => flavor === Flavor.corvaletLive);
  const titles: Partial<Record<string, string>> = {
    CP: s.salePublic,
    STOCKER: s.saleStocker,
    COLLECTIVITY: s.saleCollectivity,
  };
  const title = isCorvalet && titles[lot.saleInfo.auctioneerCard?.cpType?.name ?? ''];
  return title ? title.toUpperCase() : s.lotDetailParentSaleTitle;
}
