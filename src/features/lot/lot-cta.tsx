/*
 * Picks the buttons under a lot from the stage of its sale: joining a live sale under way,
 * arranging delivery for the winner of a closed lot, and otherwise registering and leaving an
 * order. Before the sale, the choice rests on three watched states: the user's registration, the
 * order on this lot, and whether the user's bids are known at all. Those states live in shared
 * providers, so a change made elsewhere redraws the bar. The taps mostly open doors, which take
 * the lot or sale they are about.
 */
import { memo } from 'react';
import type { DozLot } from '#backend/api/lot';
import { hashedIdProvider, isAuthenticatedProvider, isProfessionalUserProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { DozLotExtension } from '#domain/lot';
import { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { usePlaceLiveAutobid } from '#lots/place-live-autobid';
import { SaleRegistrationCta } from '#lots/sales/sale-registration-cta';
import { useNavigator, useParams } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { autobidAmountValidationProvider } from '#stores/bidding/autobid-amount';
import { type SaleRegistrationState, saleRegistrationProvider } from '#stores/bidding/registrations';
import { areUserBidsKnownProvider } from '#stores/bidding/user-bids';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPulseAnimation } from '#theme/motion/pulse-animation';
import { untilNoted, useRedrawAt } from '#theme/pages/redraw-at';
import styles from './lot-cta.module.css';

/** The one thing to do next with a lot, by where its sale stands. */
export const LotCta = memo(function LotCta({ lot }: { lot: DozLot }) {
  const { date, saleType } = lot;
  // The date is in seconds and the hook takes milliseconds, hence the factor 1000. No prop changes
  // when the hour of the sale comes, so without this redraw a page left open would go on offering
  // registration.
  useRedrawAt(saleType.name === 'LIVE' && date !== undefined ? date * 1000 + untilNoted : undefined);
  // Whatever is neither live and running nor closed falls through to NotStartedSaleCta, whatever
  // its type of sale.
  if (DozLotExtension.isLiveInProgress(lot)) return <OngoingSaleCta saleId={lot.saleId} />;
  return DozLotExtension.isClosed(lot) ? <ClosedSaleCta lot={lot} /> : <NotStartedSaleCta lot={lot} />;
});

/**
 * Tones the registration buttons down where the order button beside them is the primary one.
 */
const outlined = { type: 'outlined' } as const;

/** Registering for the sale; for a sale in a room also leaving an order with the auctioneer. */
function NotStartedSaleCta({ lot }: { lot: DozLot }) {
  // Kinds of sales that the app doesn't handle take no registration.
  return showable([lot], (one) => ({
    sale: SaleContext.fromDozLot(one),
    about: LotContext.fromDozLot(one),
  })).map(({ sale, about }) => <RegistrationAndOrder key={lot.id} lot={lot} sale={sale} about={about} />);
}

interface Props {
  lot: DozLot;
  sale: SaleContext;
  about: LotContext;
}

/**
 * Draws nothing until the registration is known. All the hooks stand above the first return, as
 * React needs them to run in the same order on each render.
 */
function RegistrationAndOrder({ lot, sale, about }: Props) {
  const isProfessional = useWatch(isProfessionalUserProvider);
  const registration = dataOf(useWatch(saleRegistrationProvider(sale)));
  const key = { lotId: lot.id, saleId: lot.saleId, saleType: about.saleType };
  const order = useWatch(autobidAmountValidationProvider(key));
  const areOrdersKnown = useWatch(areUserBidsKnownProvider);
  if (!registration) return null;
  // Until the user's bids are known, an existing order can't be told from none, and the bar might
  // invite a second one. Registration doesn't depend on that, so it is offered meanwhile.
  if (lot.saleType.name !== 'LIVE' || !areOrdersKnown)
    return <SaleRegistrationCta sale={sale} origin="lot" />;
  switch (order.kind) {
    case 'notInitialize':
      // A lot for professionals keeps the registration button for a private buyer and withholds
      // just the order.
      return (
        <div className={`${styles.row} ${styles.steps}`}>
          <SaleRegistrationCta sale={sale} origin="lot" styles={{ register: outlined, finalize: outlined }} />
          {(!lot.forProsOnly || isProfessional) && (
            <AddAutobidCta lot={lot} sale={sale} about={about} registration={registration} />
          )}
        </div>
      );
    case 'initializing':
      return <SaleRegistrationCta sale={sale} origin="lot" />;
    case 'register':
      return <ModifyAutobidCta amount={order.amount} lot={lot} about={about} />;
    case 'loading':
    // While an order is being confirmed or sent there is nothing to tap, so no other can be
    // started from here.
    case 'confirmation':
      return null;
  }
}

function AddAutobidCta({ lot, sale, about, registration }: Props & { registration: SaleRegistrationState }) {
  const s = useTexts();
  const signIn = useDoor('signIn');
  const registerForSale = useDoor('registerForSale');
  const placeLiveAutobid = usePlaceLiveAutobid();
  if (about.censorship === 'withdrawn') return null;

  // One switch settles both whether there is a button and what it does: undefined means no button.
  // That is why it is called while drawing and not on the tap. A guest signs in with the lot
  // passed along, an incomplete account with the sale alone.
  const action = () => {
    switch (registration.kind) {
      case 'alreadyRegistered':
        return () => placeLiveAutobid(about);
      case 'canRegister':
        return () => registerForSale({ sale, lot, origin: 'lot' });
      case 'notAuthenticated':
        return () => signIn({ sale, lot: about });
      case 'incompleteAccount':
        return () => signIn({ sale });
      case 'waitingPayment':
      case 'alreadyPreRegistered':
      case 'awaitingVerification':
      case 'closed':
      case 'ended':
      case 'missingInformations':
      case 'rejected':
        return undefined;
    }
  };
  const open = action();
  return (
    open && <VantorelButton type="primary" size="expanded" label={s.depositOrder} onTap={() => void open()} />
  );
}

function ModifyAutobidCta({ amount, lot, about }: { amount: number; lot: DozLot; about: LotContext }) {
  const s = useTexts();
  const modify = useDoor('modifyLiveAutobid');
  // The || turns an empty currencyId into undefined as well, which ?? would let through to
  // formatMoney.
  return (
    <div className={styles.row}>
      <VantorelButton
        type="outlined"
        size="expanded"
        label={s.modifyAutoBid}
        onTap={() => void modify(about)}
      />
      <VantorelLabel
        text={s.userAutobidOnLot(formatMoney(amount, lot.currencyId || undefined))}
        size="paragraph500"
        color={colors.success}
        textAlign="center"
      />
    </div>
  );
}

function OngoingSaleCta({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const signIn = useDoor('signIn');
  const isFromSale = useParams('LotDetailsLayout').shouldBack;
  // Reads the session at the moment of the tap. A guest is sent to sign in and the tap ends there;
  // otherwise the sale is invalidated before moving, so the page reached doesn't start from the
  // old copy.
  const join = () => {
    if (!container.read(isAuthenticatedProvider)) return void signIn();
    // An old copy would still ask to register for a sale that has begun.
    container.invalidate(saleProvider(saleId));
    if (isFromSale) navigator.pop();
    else void navigator.goTo('SaleDetailsPage', { saleId, forceLive: true });
  };
  return (
    <VantorelPulseAnimation
      button={<VantorelButton type="primary" size="expanded" label={s.joinSale} onTap={join} />}
    />
  );
}

function ClosedSaleCta({ lot }: { lot: DozLot }) {
  const s = useTexts();
  // The hash is undefined for a guest. The watch comes before the early return, so the hooks keep
  // their order when the lot changes hands.
  const isWon = DozLotExtension.isHeldBy(lot, useWatch(hashedIdProvider));
  const openDelivery = useDoor('deliveryInformation');
  if (!isWon) return null;
  return (
    <VantorelButton
      type="outlined"
      size="expanded"
      label={s.lotDeliveryCta}
      onTap={() => void openDelivery({ lotId: lot.id, saleId: lot.saleId })}
    />
  );
}
