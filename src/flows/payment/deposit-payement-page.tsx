import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { VantorelLabel } from '#theme/basics/label';
import styles from './cards.module.css';
import { ListCardLayout } from './list-card-layout';

interface Props {
  saleId: number;
  /** The lot from which the user is registering. */
  lotId?: number;
}

/** The deposit that a sale asks for before it admits a bidder. */
export function DepositPayementPage({ saleId, lotId }: Props) {
  const s = useTexts();
  const amount = dataOf(useWatch(getSaleRegistrationProvider(saleId)))?.deposit;
  if (!amount) return null;
  return (
    <div className={styles.step}>
      <VantorelLabel
        as="h2"
        text={s.requirementsSummaryNextDeposit}
        size="titleEdito"
        medium
        textAlign="center"
      />
      <ListCardLayout
        // A code typed for one amount pays no other, not even with the second tap of a double tap.
        key={amount}
        purchase={{ kind: 'deposit', saleId, lotId, amount }}
        purpose={s.depositPayementPageDescription(formatMoney(amount))}
        // The registration then tells what comes next.
        onPaid={() => {}}
      />
    </div>
  );
}
