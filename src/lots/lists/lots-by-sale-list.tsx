/*
 * Turns sections of raw records into what can be shown, then draws each sale's card above its
 * lots. Lots and sales are converted separately, so one that can't be shown leaves the others in
 * place. A tap on a lot goes to the caller, while a tap on a sale card opens that sale's page from
 * here.
 */
import { useMemo } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { datedBy } from '#domain/lot';
import { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { useNavigator } from '#navigation/react';
import type { LotsBySale } from '#stores/user/lots-by-sale';
import { colors } from '#theme/colors';
import { SaleCard } from '../sales/sale-card';
import { BatchListTile } from '../tiles/batch-list-tile';
import { lotKeys } from './lot-keys';
import styles from './lots-by-sale-list.module.css';

interface Props {
  sections: readonly LotsBySale[];
  onLotTap: (lot: DozLotCard) => void;
  /** Of the lots. */
  backgroundColor?: string;
}

/** The user's lots under the cards of their sales, which stay in sight. It scrolls with the page around it. */
export function LotsBySaleList({ sections, onLotTap, backgroundColor }: Props) {
  // Filters after the conversion, so a section whose lots were all dropped goes together with its
  // sale card. Converted again only when `sections` is a new array.
  const shown = useMemo(() => sections.map(shownOf).filter(({ lots }) => lots.length > 0), [sections]);
  return shown.map(({ saleId, sale, lots }) => {
    const keys = lotKeys(lots.map(({ lot }) => lot.id));
    return (
      <section key={saleId} className={styles.section}>
        {sale && (
          <div className={styles.sale}>
            <Sale saleId={saleId} sale={sale} />
          </div>
        )}
        <ul>
          {lots.map(({ card, lot }, index) => (
            <li key={keys[index]} className={styles.lot}>
              <BatchListTile lot={lot} onTap={() => onLotTap(card)} backgroundColor={backgroundColor} />
            </li>
          ))}
        </ul>
      </section>
    );
  });
}

/**
 * Index 0 is undefined both when the section has no sale and when its sale can't be shown; the
 * lots then stand without a card.
 */
const shownOf = ({ saleId, sale, lots }: LotsBySale) => ({
  saleId,
  sale: showable(sale ? [sale] : [], SaleContext.fromSaleCard)[0],
  lots: showable(lots, (one) => {
    const card = datedBy(one, sale);
    // While nobody tells its date it counts as begun: its own page knows better.
    return { card, lot: LotContext.fromDozLotCard(datedBy(card, { date: 1 })) };
  }),
});

function Sale({ saleId, sale }: { saleId: number; sale: SaleContext }) {
  const navigator = useNavigator();
  return (
    <SaleCard
      sale={sale}
      displayCover={false}
      displayIfVisited={false}
      displayRegistrationCta
      backgroundColor={colors.grey700}
      onTap={() => void navigator.goTo('SaleDetailsPage', { saleId })}
    />
  );
}
