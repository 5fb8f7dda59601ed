/*
 * Frames one live sale under an app bar with its title and an advancement indicator, and below it
 * draws the one body that fits the present phase. The phase is boiled down from the notifier's
 * state by `phaseOf`, and `LiveSale` switches on it. Going to the background and coming back reach
 * the notifier as `pause()` and `start()`, which in turn change the phase.
 */
import { useEffect, useRef, useState } from 'react';
import { useParams } from '#navigation/react';
import { onPauseAndResume } from '#platform/life-cycle';
import { type AsyncValue, dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { Connected } from './connected';
import { LiveGlobalAdvancementIndicator } from './live-global-advancement-indicator';
import { liveStateProvider } from './live-sale-notifier';
import type { LiveSaleState } from './live-sale-state';
import { LiveSaleClosedLayout, LiveSaleErrorLayout, LiveSaleLoadingLayout, Paused } from './other-layouts';
import { VideoPlayerController } from './video-player-controller';

/** One live sale, followed and bid in from afar. For signed-in users. */
export function LiveSaleLayout({ saleId }: { saleId: number }) {
  const title = useWatch(saleProvider(saleId), (sale) => dataOf(sale)?.title);
  return (
    <PageFrame
      bar={<VantorelAppBar title={title ?? ''} action={<LiveGlobalAdvancementIndicator saleId={saleId} />} />}
    >
      <LiveSale saleId={saleId} />
    </PageFrame>
  );
}

/**
 * A disconnected sale answers with its reason, so `{ kind: 'disconnected', reason: 'closed' }`
 * gives 'closed'. With no data yet it counts as 'connecting'.
 */
function phaseOf(state: AsyncValue<LiveSaleState>) {
  if (state.kind === 'error') return 'unknownError';
  const live = dataOf(state);
  return live?.kind === 'disconnected' ? live.reason : (live?.kind ?? 'connecting');
}

function LiveSale({ saleId }: { saleId: number }) {
  const container = useContainer();
  const phase = useWatch(liveStateProvider(saleId), phaseOf);
  // These outlive the connection: whoever comes back finds the same section, and no sound that was off.
  const [scroll] = useState(() => new ScrollController());
  const [section, selectSection] = useState(0);
  const [camera] = useState(() => new VideoPlayerController());
  // The ref keeps the lot of the first render. Taking it empties the ref, so a `Connected` that
  // mounts again after a lost line gets undefined and doesn't go back to the linked lot.
  const linkedLot = useRef(useParams('SaleDetailsPage').lotId);
  const takeLinkedLot = () => {
    const { current } = linkedLot;
    linkedLot.current = undefined;
    return current;
  };

  useEffect(() => {
    // Read at each call, not once per effect: the provider may have made another notifier since,
    // for instance after a change of user.
    const live = () => container.read(liveStateProvider(saleId).notifier);
    return onPauseAndResume({ pause: () => live().pause(), resume: () => live().start() });
  }, [container, saleId]);

  switch (phase) {
    case 'connecting':
      return <LiveSaleLoadingLayout />;
    case 'paused':
      return <Paused />;
    case 'closed':
      return <LiveSaleClosedLayout />;
    case 'unknownError':
    case 'lostConnectivity': {
      const retry = () => void container.read(liveStateProvider(saleId).notifier).reset();
      return <LiveSaleErrorLayout reason={phase} onRetry={retry} />;
    }
    case 'connected':
      return (
        <Connected
          saleId={saleId}
          scroll={scroll}
          section={section}
          onSectionPicked={selectSection}
          camera={camera}
          takeLinkedLot={takeLinkedLot}
        />
      );
  }
}
