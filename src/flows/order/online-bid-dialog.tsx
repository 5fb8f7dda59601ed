/*
 * Asks for a last confirmation of a single online bid and sends it. `openConfirmOnlineBid` puts
 * the dialog in a popup and hands it the bid as props; confirming sends those same values through
 * the bids notifier, tells the outcome and closes the layer. The dialog also closes when the
 * signed-in user changes.
 */
import { useState } from 'react';
import type { Behind, Doors } from '#domain/doors';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { useContainer } from '#state/react';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPopup } from '#theme/layers/popup';
import { showSnackBarOnSuccess } from '#theme/layers/snack-bar';
import { tellBidError } from './bid-error';
import { useCloseWithUser } from './close-with-user';
import styles from './order.module.css';

/**
 * Derived from the door's own signature, so the props of the dialog follow what callers of
 * `confirmOnlineBid` pass.
 */
type Bid = Parameters<Doors['confirmOnlineBid']>[0];

/** The last word before a bid binds: the amount read here is the amount that is sent. */
function OnlineBidDialog({ amount, currency, lotId, saleId }: Bid) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const [isSending, setIsSending] = useState(false);
  useCloseWithUser();
  const confirm = async () => {
    // Set before the request starts and never cleared, because the dialog closes after either
    // answer. Until then cancel is disabled and the confirm button shows that it is loading.
    setIsSending(true);
    const bids = container.read(userBidsNotifierProvider.notifier);
    if (await bids.addBidOnline({ amount, lotId, saleId })) {
      showSnackBarOnSuccess(
        (s) => s.registrationCongrats,
        (s) => s.bidPostSuccess,
      );
    } else tellBidError(container);
    // Reached after a taken bid and a refused one; a refusal is told by a toast, which does not
    // need this dialog.
    navigator.close(id);
  };
  return (
    <div className={styles.bid}>
      <VantorelLabel as="p" text={s.onlineBidModalBody(formatMoney(amount, currency))} size="paragraph500" />
      <div className={styles.buttons}>
        <VantorelButton
          type="outlined"
          size="expanded"
          label={s.cancel}
          enabled={!isSending}
          onTap={() => navigator.close(id)}
        />
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.amountBidConfirmBtn}
          loading={isSending}
          onTap={() => void confirm()}
        />
      </div>
    </div>
  );
}

export const openConfirmOnlineBid: Behind<'confirmOnlineBid'> = async (ref, bid) => {
  await VantorelPopup.show(ref.read(navigatorProvider), {
    title: (s) => s.onlineBidModalTitle,
    alignment: 'topCenter',
    dismissible: true,
    child: <OnlineBidDialog {...bid} />,
  });
};
