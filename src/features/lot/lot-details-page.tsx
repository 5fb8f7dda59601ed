/*
 * Shows one lot in the pager, from the first skeleton to the full page, and keeps it up to date
 * while it stays open. The provider's state is split into the last known lot and the lot to
 * display, which differ after the user asks for a refresh: the content then makes way for a
 * skeleton while the bar below may stay. Background reloads leave the content in place and are
 * tried again on failure. Pages beside the one shown draw only their upper sections until the
 * pager has rested on them.
 */
import { memo, useDeferredValue, useEffect, useState } from 'react';
import type { DozLot, DozLotCard } from '#backend/api/lot';
import { isProfessionalUserProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { DozLotExtension, isTimed } from '#domain/lot';
import { useTexts } from '#l10n/s';
import { useAppReturn } from '#lots/lists/use-app-return';
import { useOnlineDisconnectionWhenActive } from '#lots/tiles/online-disconnection';
import type { LotsDetailOrigin } from '#navigation/parameters';
import { retryDelay } from '#platform/timer';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { getLotProvider } from '#stores/catalogue/lot';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelRefreshIndicator } from '#theme/scrolling/refresh-indicator';
import { AlertSpecificCta } from './alert-specific-cta';
import { AttributesSection } from './attributes-section';
import { DeliveryBlock } from './delivery-block';
import { DocumentSection } from './document-section';
import { LotCta } from './lot-cta';
import { LotDescription } from './lot-description';
import styles from './lot-details-page.module.css';
import { LotPhotos } from './lot-photos';
import { LotSkeleton } from './lot-skeleton';
import { useLotVisit } from './lot-visit';
import { OnlineLotSection } from './online-lot-section';
import { ParentSaleDescription } from './parent-sale-description';
import { ReportLotCta } from './report-lot';
import { ClosedLotSection, RegularLotSection } from './state-sections';

interface Props {
  lotId: number;
  /** What the list showed of it. */
  card: DozLotCard | undefined;
  origin: LotsDetailOrigin;
  /** Its place in the pager. */
  index: number;
  policyId: number | undefined;
  /** The pager rests on this page; the others are only at hand. */
  isShown: boolean;
  /** The list around it is known, or known to be out of reach: only then can a visit be counted. */
  isListed: boolean;
  /** The user came to it by swiping. */
  isNotInitialLot: boolean;
}

const isWithdrawn = ({ censorship }: DozLot) => censorship?.name === 'withdrawn';

/** One lot: everything about it, with the one thing to do next under it. */
export const LotDetailsPage = memo(function LotDetailsPage(props: Props) {
  const { lotId, origin } = props;
  const s = useTexts();
  const container = useContainer();
  // A neighbour may load while the user swipes: its many parts are drawn between the frames.
  const state = useDeferredValue(useWatch(getLotProvider(lotId)));
  // A failed reload can still carry the earlier lot, so known and hasFailed may both hold.
  const known = dataOf(state);
  const isLoading = state.kind === 'loading' || state.isLoading;
  const hasFailed = state.kind === 'error' && !isLoading;
  // What the user wants replaced makes way at once. In any other reload it stays: they may be about to bid.
  const [unwanted, setUnwanted] = useState<DozLot>();
  // Compared by identity: after a refresh the lot stays hidden until the provider delivers a new
  // object, even one with the same content.
  const lot = known === unwanted ? undefined : known;
  const [wasShown, setWasShown] = useState(props.isShown);
  // Set while drawing, which makes React start over at once; the check on wasShown prevents a
  // loop. It never goes back to false, so a page once visited keeps its lower sections when swiped
  // away.
  if (props.isShown && !wasShown) setWasShown(true);
  // The spread comes first so that the narrower isShown replaces the one from the props.
  useLotVisit(lot, { ...props, isShown: props.isShown && props.isListed });

  const reload = () => container.invalidate(getLotProvider(lotId));
  const isLotTimed = known && isTimed(known);
  useOnlineDisconnectionWhenActive(isLotTimed ? reload : undefined);
  // No connection tells of the others: the sale can have come and gone while the phone slept.
  useAppReturn(() => {
    if (known && !isLotTimed) reload();
  });
  // Retries by itself only when a lot is on screen and its reload failed; without one the user
  // gets an error with a retry button. Each new state clears the old timer, so no two retries are
  // pending, and a further failure sets the next one.
  useEffect(() => {
    if (!lot || state.kind !== 'error' || state.isLoading) return;
    const timer = setTimeout(() => container.invalidate(getLotProvider(lotId)), retryDelay());
    return () => clearTimeout(timer);
  }, [container, lotId, lot, state]);
  // Hides the current lot before reloading, and the registrations go too, as the bar is built on
  // them. The promise doesn't wait for the new lot: the skeleton shows that wait.
  const refresh = async () => {
    setUnwanted(known);
    container.invalidate(registrationsProvider);
    reload();
    // A lot that isn't known yet may turn out to be timed, so the bids are refreshed for it as
    // well.
    if (!known || isLotTimed) void container.read(userBidsNotifierProvider.notifier).refresh();
  };
  // The order matters: a lot on screen outranks a failure, so a failed background reload doesn't
  // replace it. The last case is a load that ended without a lot. The keys keep React from taking
  // one error layout for the other.
  const body = () => {
    if (lot) return <Sections key="lot" lot={lot} origin={origin} isShown={wasShown} />;
    if (hasFailed) {
      return (
        <ErrorLayout key="error" expanded message={s.queryErrorUnknown} onRetry={() => void refresh()} />
      );
    }
    return known || isLoading ? (
      <LotSkeleton key="loading" card={props.card} />
    ) : (
      <ErrorLayout key="nothing" expanded />
    );
  };
  // The bar goes by known, not lot, so it stays through a refresh and disappears only if that
  // refresh fails.
  return (
    <div className={styles.page}>
      <div className={styles.content}>
        <VantorelRefreshIndicator onRefresh={refresh}>
          <div className={styles.scroller}>{body()}</div>
        </VantorelRefreshIndicator>
      </div>
      <AnimatedSizeSwitcher duration={100}>
        <div className={styles.cta}>{known && (lot || !hasFailed) && <LotCta lot={known} />}</div>
      </AnimatedSizeSwitcher>
    </div>
  );
});

interface SectionsProps {
  lot: DozLot;
  origin: LotsDetailOrigin;
  isShown: boolean;
}

/**
 * The memo spares all sections a redraw while the lot object stays the same, for instance when the
 * page merely changes its loading state.
 */
const Sections = memo(function Sections({ lot, origin, isShown }: SectionsProps) {
  const s = useTexts();
  const withdrawn = isWithdrawn(lot);
  // A neighbour needs only what comes into view with it; the rest follows when the pager rests on it.
  const isWhole = useDeferredValue(isShown, false);
  // The deferred value begins as false even for the page on screen, so photos and title are drawn
  // first and LowerSections follows. A withdrawn lot keeps its photos but loses title, state and
  // description.
  return (
    <article className={styles.sections}>
      <LotPhotos lot={lot} isWon={origin === 'tenders'} />
      {withdrawn ? (
        <VantorelLabel text={s.withdrawn} size="title100" medium as="h2" />
      ) : (
        <>
          {origin === 'alerts' || origin === 'singleHitAlert' ? (
            <AlertSpecificCta lotId={lot.id} />
          ) : (
            <SimilarLotsCta lotId={lot.id} />
          )}
          <VantorelLabel
            text={`${s.lotLabel} ${DozLotExtension.num(lot)} - ${lot.description ?? ''}`}
            size="title100"
            medium
            maxLines={2}
            overflow="ellipsis"
            as="h2"
          />
          <StateSection lot={lot} />
          <LotDescription lot={lot} />
        </>
      )}
      {isWhole && <LowerSections lot={lot} />}
    </article>
  );
});

/**
 * Delivery is left out once the sale is closed, while reporting stays possible then. Endless and
 * withdrawn lots get neither.
 */
function LowerSections({ lot }: { lot: DozLot }) {
  const withdrawn = isWithdrawn(lot);
  const isEndless = lot.saleType.name === 'ENDLESS';
  return (
    <>
      <div className={styles.rows}>
        <DocumentSection lot={lot} />
      </div>
      <AttributesSection lot={lot} />
      <ParentSaleDescription lot={lot} />
      {lot.saleStatus.name !== 'CLOSED' && !isEndless && !withdrawn && (
        <>
          <VantorelDivider />
          <DeliveryBlock lot={lot} />
        </>
      )}
      {!isEndless && !withdrawn && <ReportLotCta lot={lot} />}
    </>
  );
}

function SimilarLotsCta({ lotId }: { lotId: number }) {
  const s = useTexts();
  const open = useDoor('similarLots');
  return (
    <div className={styles.similar}>
      <VantorelButton
        type="outlined"
        size="scaledDown"
        label={s.similarLotsCta}
        leadingIcon="searchImage"
        onTap={() => void open(lotId)}
      />
    </div>
  );
}

/**
 * Closed is asked first, so a timed lot that has ended shows its result and not the bidding. A
 * private user gets the regular section for a timed lot reserved for professionals; the online one
 * is left for timed lots open to the user.
 */
function StateSection({ lot }: { lot: DozLot }) {
  const isProfessional = useWatch(isProfessionalUserProvider);
  if (DozLotExtension.isClosed(lot)) return <ClosedLotSection lot={lot} />;
  if (!isTimed(lot) || (lot.forProsOnly && !isProfessional)) {
    return <RegularLotSection lot={lot} isProfessional={isProfessional} />;
  }
  return <OnlineLotSection lot={lot} />;
}
