/*
 * Chooses what stands at the foot of a sale: nothing, the button into a room that is open, or the
 * registration. The choice is made again when a live sale is due to start, so the button can
 * change without the user doing anything. Joining doesn't navigate; it makes the sale load again.
 */
import { isAuthenticatedProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { SaleExtension } from '#domain/sale';
import { useTexts } from '#l10n/s';
import { SaleRegistrationCta } from '#lots/sales/sale-registration-cta';
import { useContainer } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPulseAnimation } from '#theme/motion/pulse-animation';
import { untilNoted, useRedrawAt } from '#theme/pages/redraw-at';
import type { SaleProps } from './sale-header';

/** The way into a room that is open, or to a registration. */
export function BottomButtonSaleDetails({ sale, context }: SaleProps) {
  const { date, saleId, type } = sale;
  // The date is in seconds and the timer in milliseconds: 1700 becomes 1700000, plus the margin.
  // Other types and sales without a date set no timer. As a hook it has to stand before the early
  // returns.
  useRedrawAt(type?.name === 'LIVE' && date !== undefined ? date * 1000 + untilNoted : undefined);
  // Tested first, so such a sale gets no button even while it is live.
  if (SaleExtension.isCollectivity(sale)) return null;
  if (SaleExtension.isLiveInProgress(sale)) return <AccessLiveButtonCta saleId={saleId} />;
  // Without a context there is nothing to register with, and nothing is drawn.
  return context && <SaleRegistrationCta sale={context} origin="sale" />;
}

function AccessLiveButtonCta({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  const signIn = useDoor('signIn');
  const join = () => {
    // Read at the tap, so it is the session of that moment that counts. A visitor is sent to sign
    // in, and the sale isn't asked for again.
    if (!container.read(isAuthenticatedProvider)) return void signIn();
    // The page turns into the room with the new answer.
    container.invalidate(saleProvider(saleId));
  };
  return (
    <VantorelPulseAnimation
      button={<VantorelButton type="primary" size="expanded" label={s.joinSale} onTap={join} />}
    />
  );
}
