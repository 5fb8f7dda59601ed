import type { DozLotCard } from '#backend/api/lot';
import type { DozSaleCard } from '#backend/api/sale';
import { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { useNavigator } from '#navigation/react';
import type { LotsBySale } from '#stores/user/lots-by-sale';
import { colors } from '#theme/colors';
import { SaleCard } from '../sales/sale-card';
import { BatchListTile } from '../tiles/batch-list-tile';
import styles from './lots-by-sale-list.module.css';

interface Props {
  sections: readonly LotsBySale[];
  onLotTap: (lot: DozLotCard) => void;
  /** Of the lots. */
  backgroundColor?: string;
}

/** The user's lots under the cards of their sales, which stay in sight. It scrolls with the page around it. */
export function LotsBySaleList({ sections, onLotTap, backgroundColor }: Props) {
  return sections.map(({ saleId, sale, lots }) => (
    <section key={saleId} className={styles.section}>
      {sale && (
        <div className={styles.sale}>
          <Sale sale={sale} />
        </div>
      )}
      <ul>
        {lots.map((lot) => (
          <li key={lot.id} className={styles.lot}>
            <BatchListTile
              lot={LotContext.fromDozLotCard(lot)}
              onTap={() => onLotTap(lot)}
              backgroundColor={backgroundColor}
            />
          </li>
        ))}
      </ul>
    </section>
  ));
}

function Sale({ sale }: { sale: DozSaleCard }) {
  const navigator = useNavigator();
  const { saleId } = sale;
  return (
    <SaleCard
      sale={SaleContext.fromSaleCard(sale)}
      displayCover={false}
      displayIfVisited={false}
      displayRegistrationCta
      backgroundColor={colors.grey700}
      onTap={() => void navigator.goTo('SaleDetailsPage', { saleId })}
    />
  );
}
