/*
 * Holds the parts of the lot page that deal with money: the estimate, the buyer's premium and the
 * way to the terms of sale. `FeesRow` joins the first two, and `FeesInformation` can also stand
 * alone with a text of the caller's choice. A tap on it opens `FeesModal` in a bottom sheet.
 */
import type { DozLot } from '#backend/api/lot';
import { DozLotExtension } from '#domain/lot';
import { useTexts } from '#l10n/s';
import { SaleTerms } from '#lots/sales/sale-terms';
import { IconLabelLine } from '#lots/tiles/icon-label-line';
import { useNavigator } from '#navigation/react';
import { useWatch } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import styles from './lot-sections.module.css';

/** The estimate, or that there is none. */
export function Estimates({ lot }: { lot: DozLot }) {
  const s = useTexts();
  return (
    <IconLabelLine size="paragraph500" icon="tag" text={DozLotExtension.estimates(lot) ?? s.tagNoEstimates} />
  );
}

/** A text about the fees, which leads to the terms of the sale. Sales without end have none. */
export function FeesInformation({ lot, text, color }: { lot: DozLot; text: string; color?: string }) {
  const navigator = useNavigator();
  const label = <VantorelLabel text={text} size="paragraph500" color={color} />;
  // An `ENDLESS` sale gets the bare label, without the icon and the tap that would promise more.
  // The return comes after the hook, which has to run in either case.
  if (lot.saleType.name === 'ENDLESS') return label;
  const showTerms = () =>
    VantorelBottomSheet.show(navigator, {
      // The sale is watched inside `FeesModal`, so this component does not subscribe to it before
      // the sheet is built.
      builder: () => <FeesModal lot={lot} />,
      title: (s) => s.saleTerms,
      maxHeight: '80dvh',
      shrinkWrap: false,
    });
  return (
    <Tap className={styles.tappable} onTap={() => void showTerms()}>
      {label}
      <VantorelIcon icon="information" color={colors.grey200} />
    </Tap>
  );
}

export function FeesRow({ lot, withEstimates = false }: { lot: DozLot; withEstimates?: boolean }) {
  // Without `saleFees` the text is made for a premium of 0, so the row is never without one.
  const s = useTexts();
  return (
    <div className={styles.row}>
      <FeesInformation lot={lot} text={s.buyersPremium(lot.saleFees ?? 0)} />
      {withEstimates && <Estimates lot={lot} />}
    </div>
  );
}

function FeesModal({ lot }: { lot: DozLot }) {
  const s = useTexts();
  // A failure shows a message and data shows the terms. In any other state, such as loading, only
  // the hint above them is there.
  const sale = useWatch(saleProvider(lot.saleId));
  return (
    <div className={styles.terms}>
      <div className={styles.hint}>
        <VantorelIcon icon="information" size={20} />
        <VantorelLabel text={s.feesModalHint} size="paragraph500" as="p" />
      </div>
      {sale.kind === 'error' ? (
        <VantorelLabel text={s.queryErrorUnknown} size="paragraph500" color={colors.textError} as="p" />
      ) : (
        sale.kind === 'data' && (
          <SaleTerms conditions={sale.value?.conditions} language={sale.value?.conditionLang} />
        )
      )}
    </div>
  );
}
