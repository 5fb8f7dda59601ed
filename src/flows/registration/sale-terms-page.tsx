/*
 * Puts the terms of one sale on a page of their own. The opener pushes the page with nothing but
 * the sale's id, and the page watches the provider for that id, so it moves from loader to terms
 * or error by itself as the state changes.
 */
import type { Behind } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { SaleTerms } from '#lots/sales/sale-terms';
import { navigatorProvider } from '#navigation/react';
import { useWatch } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import { StepLoader } from '../step-layout';
import styles from './registration.module.css';

/**
 * Awaits the push, so a caller that awaits this goes on only when the navigator's promise settles.
 */
export const openSaleTerms: Behind<'saleTerms'> = async (ref, { id }) => {
  await ref.read(navigatorProvider).push(<SaleTermsPage saleId={id} />);
};

/**
 * The bar stands outside the three conditions and keeps its title in each state. Loaded data may
 * hold no sale: the optional chaining then hands SaleTerms undefined for both props.
 */
function SaleTermsPage({ saleId }: { saleId: number }) {
  const s = useTexts();
  const sale = useWatch(saleProvider(saleId));
  return (
    <PageFrame bar={<VantorelAppBar title={s.cgvSectionTitle} />}>
      <div className={styles.terms}>
        {sale.kind === 'loading' && <StepLoader />}
        {sale.kind === 'error' && (
          <VantorelLabel
            as="p"
            text={s.queryErrorUnknown}
            size="paragraph500"
            color={colors.textError}
            textAlign="center"
          />
        )}
        {sale.kind === 'data' && (
          <SaleTerms conditions={sale.value?.conditions} language={sale.value?.conditionLang} />
        )}
      </div>
    </PageFrame>
  );
}
