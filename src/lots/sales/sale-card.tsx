/*
 * Renders a sale as a tappable card that reacts to two stores: the visited sales, which grey it,
 * and the registration state, which fills its lower corner. A tap runs through one handler that
 * may ask for sign-in, may record the visit and then calls the caller's onTap. The corner shows
 * either a short status or the button for the next registration step, never both.
 */
import { isAuthenticatedProvider } from '#backend/session';
import { AddressExtension } from '#domain/address';
import { useDoor } from '#domain/doors';
import type { SaleContext } from '#domain/sale-context';
import { fromUtcTimestamp, toLabel } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { saleRegistrationProvider } from '#stores/bidding/registrations';
import { countryMapProvider } from '#stores/catalogue/countries';
import { hasVisitedSaleProvider, visitedSalesNotifierProvider } from '#stores/catalogue/visited-sales';
import type { VantorelIconsType } from '#theme/basics/icon';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelTag } from '#theme/basics/tag';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { CardContainer } from '../tiles/card-container';
import { RegistrationStatusLabel } from './registration-status-label';
import styles from './sale-card.module.css';
import { SaleImage, SaleImagePlaceholder } from './sale-image';
import { SaleInProgressIndicator } from './sale-in-progress-indicator';
import { SaleRegistrationCta } from './sale-registration-cta';

interface Props {
  sale: SaleContext;
  onTap: () => void;
  /**
   * Defaults to true, as do the two flags below it.
   */
  displayCover?: boolean;
  /** The month's short name. */
  displayFullDate?: boolean;
  /** Greys the card once the user has opened the sale. */
  displayIfVisited?: boolean;
  displayRegistrationCta: boolean;
  backgroundColor?: string;
}

const coverSize = 91;

/** A sale in a list of sales. */
export function SaleCard(props: Props) {
  const { sale, onTap, displayCover = true, displayIfVisited = true } = props;
  const s = useTexts();
  const container = useContainer();
  const signIn = useDoor('signIn');
  const hasVisited = useWatch(hasVisitedSaleProvider(sale.id));
  // With displayIfVisited off, a visited sale counts as unvisited here: the card keeps its normal
  // colours, and a tap may call addVisit again.
  const isVisited = displayIfVisited && hasVisited;
  const color = isVisited ? colors.grey200 : colors.textPrimary;
  const title = sale.title.toUpperCase();
  const cover = sale.coverPhoto?.path;

  // Authentication is read at the moment of the tap rather than watched, so the card need not
  // render again when the session changes.
  const open = async () => {
    if (sale.isLiveInProgress && !container.read(isAuthenticatedProvider)) {
      // onTap waits for the sign-in and runs only on a truthy result; a guest who gives up stays
      // on the list.
      if (await signIn()) onTap();
      return;
    }
    // Endless sales are not recorded as visited. The call is not awaited, so opening the sale does
    // not wait for it.
    if (!isVisited && sale.type !== 'endless') {
      void container.read(visitedSalesNotifierProvider.notifier).addVisit(sale.id, sale.date);
    }
    onTap();
  };

  return (
    <CardContainer color={isVisited ? colors.grey800 : props.backgroundColor}>
      <Tap holdsTaps aria-label={title || s.collectivityTag} onTap={open} className={styles.card}>
        {!sale.isCollectivity && (
          <div className={styles.title}>
            <VantorelLabel
              as="h3"
              text={title}
              size="paragraph500"
              medium
              maxLines={2}
              overflow="ellipsis"
              color={color}
            />
            <SaleInProgressIndicator sale={sale} />
          </div>
        )}
        <div className={styles.body}>
          {displayCover &&
            (cover ? (
              <SaleImage path={cover} width={coverSize} height={coverSize} dimmed={isVisited} />
            ) : (
              <SaleImagePlaceholder width={coverSize} height={coverSize} />
            ))}
          <Information {...props} color={color} />
        </div>
      </Tap>
    </CardContainer>
  );
}

/**
 * Keyed by the name of the auctioneer's type; a missing card, type or entry falls back to the
 * hammer.
 */
const auctioneerIcons: Partial<Record<string, VantorelIconsType>> = {
  STOCKER: 'stocker',
  COLLECTIVITY: 'entity',
};

/**
 * Receives the card's props together with the colour already chosen there, so its icon lines grey
 * along with the title.
 */
function Information(props: Props & { color: string }) {
  const { sale, displayFullDate = true, displayRegistrationCta, color } = props;
  const s = useTexts();
  // Until the country map is there, an empty one stands in, so the address line can render at
  // once.
  const countries = useWatch(countryMapProvider) ?? new Map();
  const { auctioneerCard, address } = sale;
  // A function, so the date is formatted only for sales that show one; endless sales skip the
  // whole foot, including the registration corner.
  const date = () => toLabel(fromUtcTimestamp(sale.date), s, { concise: displayFullDate, withHour: true });
  // Shared by the three icon lines. It is spread first, so a later prop wins: the date line raises
  // maxLines from 1 to 2.
  const line = { iconSize: 3, spacing: 1, labelSize: 'paragraph500', maxLines: 1, color } as const;
  return (
    <div className={styles.information}>
      {sale.isCollectivity && (
        <div className={styles.tag}>
          <VantorelTag color={colors.grey600}>
            <VantorelLabel text={s.collectivityTag} size="paragraph600" />
          </VantorelTag>
        </div>
      )}
      <IconLabel
        {...line}
        leadingIcon={auctioneerIcons[auctioneerCard?.cpType?.name ?? ''] ?? 'hammer'}
        label={auctioneerCard?.link.auctioneerName}
      />
      <IconLabel
        {...line}
        leadingIcon="mapPin"
        label={address && AddressExtension.label(address, countries, { small: true })}
      />
      {sale.type !== 'endless' && (
        <div className={styles.foot}>
          <IconLabel {...line} leadingIcon="calendarBlank" label={date()} maxLines={2} />
          {displayRegistrationCta && (
            <div className={styles.corner}>
              <RegistrationCta sale={sale} />
            </div>
          )}
        </div>
      )}
    </div>
  );
}

const outlined = { type: 'outlined' } as const;
/**
 * Marks buttons that finish a registration already begun, while those that start one stay plainly
 * outlined.
 */
const yellow = { ...outlined, labelColor: colors.warning, borderColor: colors.warning };

/**
 * Picks between label and button. The six states listed have no small button in
 * SaleRegistrationCta, which returns null for them, so a status label fills the corner instead.
 * The default covers the states with a step left to take, such as 'canRegister' or
 * 'waitingPayment'.
 */
function RegistrationCta({ sale }: { sale: SaleContext }) {
  const state = dataOf(useWatch(saleRegistrationProvider(sale)));
  switch (state?.kind) {
    // No state yet means an empty corner, so the label's own loader is not what a card shows
    // first.
    case undefined:
      return null;
    case 'alreadyPreRegistered':
    case 'alreadyRegistered':
    case 'awaitingVerification':
    case 'closed':
    case 'ended':
    case 'rejected':
      return <RegistrationStatusLabel sale={sale} mode="short" textAlign="end" />;
    default:
      return (
        <SaleRegistrationCta
          sale={sale}
          isSmall
          origin="planning"
          styles={{ register: outlined, finalize: yellow }}
        />
      );
  }
}
