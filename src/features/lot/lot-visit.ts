/*
 * Reports how a lot was looked at and keeps the user's bids fresh meanwhile. The hook makes one
 * `LotVisit` for each stretch of time that the lot is shown, tells it of every load and ends it
 * when the lot is hidden or the page goes. The visit itself decides between a view, a scroll and a
 * skip, and picks the statistic by origin.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import type { DozLot } from '#backend/api/lot';
import { isTimed } from '#domain/lot';
import type { LotsDetailOrigin } from '#navigation/parameters';
import { useContainer } from '#state/react';
import { onlineBidsLastRefreshStateProvider, userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { type StatService, statServiceProvider } from '#stores/catalogue/view-statistics';

interface Place {
  lotId: number;
  origin: LotsDetailOrigin;
  /**
   * Sent as the position, for recommended lots.
   */
  index: number;
  /**
   * Reported as 0 when undefined.
   */
  policyId: number | undefined;
  /**
   * True for a lot reached by swiping, which has to be stayed on before it counts as seen.
   */
  isNotInitialLot: boolean;
}

/**
 * In milliseconds.
 */
const dwellTime = 5000;

/** One look at a lot, as the house counts it: from when the pager rests on it until it moves on. */
export class LotVisit {
  /**
   * Stays set after it has fired; that is how later loads of a swiped lot are told from the first
   * and ignored.
   */
  private dwell: ReturnType<typeof setTimeout> | undefined;
  /**
   * Set while the wait runs and dropped when it completes, so that a visit reports a scroll or a
   * skip but not both.
   */
  private leave: (() => void) | undefined;

  constructor(
    private readonly statistics: StatService,
    private readonly place: Place,
  ) {}

  /** After each load. Who came by swiping may only be passing through. */
  onLotShown(saleId: number) {
    if (this.dwell !== undefined) return;
    if (!this.place.isNotInitialLot) {
      this.record('view', saleId);
      return;
    }
    this.leave = () => this.record('skip', saleId);
    this.dwell = setTimeout(() => {
      this.leave = undefined;
      this.record('scroll', saleId);
    }, dwellTime);
  }

  /**
   * Does nothing if the lot never loaded. Call it once, as a second call would report the skip
   * again.
   */
  end() {
    clearTimeout(this.dwell);
    this.leave?.();
  }

  private record(kind: 'view' | 'scroll' | 'skip', saleId: number) {
    const { lotId, origin, index: position, policyId = 0 } = this.place;
    const { statistics } = this;
    // Either false or the values to send, so it serves below both as the test and as the argument.
    const recommended = origin === 'recommended' && { lotId, policyId, position, saleId };
    switch (kind) {
      case 'view':
        return recommended ? statistics.addRecoClick(recommended) : statistics.addDetailView(lotId, saleId);
      case 'scroll':
        return recommended
          ? statistics.addRecoScroll(recommended)
          : statistics.addDetailScroll(lotId, saleId);
      case 'skip':
        return recommended ? statistics.addRecoSkip(recommended) : statistics.addDetailSkip(lotId, saleId);
    }
  }
}

/**
 * Five minutes in milliseconds; bids that are exactly this old aren't fetched again.
 */
const oldest = 300_000;

/** Follows what happens while a lot is seen; `lot` is absent until it has loaded, also when the user asks anew. */
export function useLotVisit(lot: DozLot | undefined, props: Place & { isShown: boolean }) {
  const container = useContainer();
  const visit = useRef<LotVisit>(undefined);
  const { isShown } = props;
  // An effect event sees the latest props without being a dependency. As `props` is a new object
  // on each render, depending on it would end the visit and begin another every time.
  const begin = useEffectEvent(() => new LotVisit(container.read(statServiceProvider), props));

  // Has to stand above the next effect: React runs them in order, and the next one expects
  // `visit.current` to be set.
  useEffect(() => {
    if (!isShown) return;
    const current = begin();
    visit.current = current;
    return () => current.end();
  }, [isShown]);

  // Runs for each new `lot` object, which is why the lot that was opened counts again after a
  // reload.
  useEffect(() => {
    if (!isShown || !lot) return;
    visit.current!.onLotShown(lot.saleId);
    if (!isTimed(lot)) return;
    const refreshedAt = container.read(onlineBidsLastRefreshStateProvider)?.getTime();
    if (refreshedAt !== undefined && Date.now() - refreshedAt > oldest) {
      void container.read(userBidsNotifierProvider.notifier).refresh();
    }
  }, [container, isShown, lot]);
}
