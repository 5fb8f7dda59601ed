import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { AuctioneerContact } from './auctioneer-contact';
import styles from './cards.module.css';
import { ingenicoPspidProvider } from './ingenico-service';
import { ListCardLayout } from './list-card-layout';
import { depositPaidAtProvider } from './paid-deposits';
import { PaymentUnderWay } from './payment-notice';

interface Props {
  saleId: number;
  /** The lot from which the user is registering. */
  lotId?: number;
}

/** The deposit that a sale asks for before it admits a bidder. */
export function DepositPayementPage({ saleId, lotId }: Props) {
  const s = useTexts();
  const amount = dataOf(useWatch(getSaleRegistrationProvider(saleId)))?.deposit;
  const isPaid = dataOf(useWatch(depositPaidAtProvider(saleId))) !== undefined;
  const merchant = useWatch(ingenicoPspidProvider(saleId));
  if (!amount) return null;
  const purpose = s.depositPayementPageDescription(formatMoney(amount));
  return (
    <div className={styles.step}>
      <VantorelLabel
        as="h2"
        text={s.requirementsSummaryNextDeposit}
        size="titleEdito"
        medium
        textAlign="center"
      />
      {isPaid ? (
        <>
          <VantorelInfoSection text={purpose} />
          <div className={styles.rest}>
            <PaymentUnderWay progress="paid" purpose={{ kind: 'deposit', saleId }} />
          </div>
        </>
      ) : merchant.kind === 'data' && merchant.value === undefined ? (
        <>
          <VantorelInfoSection text={purpose} />
          <VantorelLabel as="p" text={s.registrationAwaiting} size="paragraph500" />
          <AuctioneerContact saleId={saleId} />
        </>
      ) : (
        <ListCardLayout
          // A code typed for one amount pays no other, not even with the second tap of a double tap.
          key={amount}
          purchase={{ kind: 'deposit', saleId, lotId, amount }}
          purpose={purpose}
          // The registration then tells what comes next.
          onPaid={() => {}}
        />
      )}
    </div>
  );
}
