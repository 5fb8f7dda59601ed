/*
 * Puts the live room together: the folding media header, the lot under the hammer, the picker with
 * its sections, the messages and the celebration of wins. The parent owns the picked section, the
 * scroll controller and the camera; this code asks for another section through onSectionPicked.
 * Three hooks work beside the drawing: one turns won bids into toasts, one scrolls to the lot of a
 * link when the room is first shown, and one gives the style sheet the measures for folding.
 * Messages live in the sale's live state and are removed from there once closed or celebrated.
 */
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useTexts } from '#l10n/s';
import { scrollerOf } from '#lots/lists/mounted-cells';
import { CoverageButton } from '#lots/sales/coverage-button';
import { useContainer, useWatch } from '#state/react';
import { isCoverageActiveProvider } from '#stores/bidding/remaining-limit';
import { useAdaptative } from '#theme/adaptative';
import { ScrollableSectionPicker } from '#theme/controls/section-picker';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { VantorelTooltip, VantorelTooltipsContainer } from '#theme/layers/tooltip';
import { ConfettiController, VantorelConfetti } from '#theme/motion/confetti';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import styles from './connected.module.css';
import { LiveLotTile } from './live-lot-tile';
import { LiveLotsSection, tileGap } from './live-lots-section';
import {
  currentLiveLotIndexProvider,
  currentLiveLotProvider,
  liveHasLotSelectedProvider,
  liveInfoMessagesProvider,
  liveSaleStatusProvider,
  lotIndexInListProvider,
} from './live-providers';
import { LiveSaleHeader } from './live-sale-header';
import { LiveSaleMyLot } from './live-sale-my-lot';
import { liveStateProvider } from './live-sale-notifier';
import { LiveSaleSmallHeader } from './live-sale-small-header';
import { LiveSaleTerms, SaleInformationSection } from './sale-information';
import type { VideoPlayerController } from './video-player-controller';

interface Props {
  saleId: number;
  scroll: ScrollController;
  /**
   * Index into the sections array of Connected, from 0 to 4; a value outside that range would
   * break the drawing.
   */
  section: number;
  onSectionPicked: (section: number) => void;
  camera: VideoPlayerController;
  /** Gives the lot of the link that opened the sale, once. */
  takeLinkedLot: () => number | undefined;
}

/**
 * Index of the past lots in the sections array of Connected. It has to follow if that order
 * changes, or a link to a past lot opens the wrong section.
 */
const pastLots = 2;

/** The room: what is under the hammer, the way to bid, and all there is to read meanwhile. */
export function Connected({ saleId, scroll, section, onSectionPicked, camera, takeLinkedLot }: Props) {
  const s = useTexts();
  // The initialiser makes one controller for as long as the room is mounted; a plain call would
  // build a new one at each drawing.
  const [confetti] = useState(() => new ConfettiController());
  useCelebrations(saleId, confetti);
  useLinkedLot({ saleId, scroll, onSectionPicked, takeLinkedLot });
  const frame = useRef<HTMLDivElement>(null);
  const header = useRef<HTMLDivElement>(null);
  useFolding(frame, header, scroll);
  const status = useWatch(liveSaleStatusProvider(saleId));
  const hasLot = useWatch(liveHasLotSelectedProvider(saleId));
  // A closed or paused sale shows no small header with its camera, even with a lot selected.
  const hasMedia = hasLot && status !== 'closed' && status !== 'paused';
  const isLimited = useWatch(isCoverageActiveProvider(saleId));

  // Scrolls to the top before the sections change, so the old content is still there during the
  // movement and the new section starts at its beginning.
  const pick = async (next: number) => {
    await scroll.animateTo(0, 100);
    onSectionPicked(next);
  };
  // The order is a contract: the picker, the section prop and pastLots all count by it. Only the
  // picked element is mounted. The keys differ so that React doesn't carry the state of the coming
  // lots over to the past ones, which use the same component in the same place.
  const sections = [
    [s.liveSaleSectionLots, <LiveLotsSection key="coming" saleId={saleId} isPast={false} />],
    [s.myLots, <LiveSaleMyLot key="mine" saleId={saleId} />],
    [s.liveSaleSectionPastLots, <LiveLotsSection key="past" saleId={saleId} isPast />],
    [s.liveSaleSectionInfo, <SaleInformationSection key="info" saleId={saleId} />],
    [s.cgvSectionTitle, <LiveSaleTerms key="terms" saleId={saleId} />],
  ] as const;
  const page = (
    <div ref={scroll.attach} className={styles.scroller}>
      {hasMedia && <LiveSaleSmallHeader saleId={saleId} scroll={scroll} header={header} camera={camera} />}
      <div className={styles.below}>
        <div ref={header} className={styles.header}>
          <LiveSaleHeader saleId={saleId} />
        </div>
        <div className={styles.picker}>
          <ScrollableSectionPicker
            selectedIndex={section}
            sections={sections.map(([title]) => ({ title }))}
            onSelect={(next) => void pick(next)}
          />
        </div>
        <div className={styles.section}>{sections[section]![1]}</div>
      </div>
    </div>
  );
  // Undefined leaves the data-media attribute out altogether, so the style sheet can test for its
  // mere presence.
  return (
    <div ref={frame} className={styles.frame} data-media={hasMedia || undefined}>
      <VantorelTooltipsContainer tooltips={useRoomTexts(saleId)} body={page} />
      {isLimited && (
        <div className={styles.limit}>
          <CoverageButton saleId={saleId} />
        </div>
      )}
      <VantorelConfetti controller={confetti} />
    </div>
  );
}

function useRoomTexts(saleId: number) {
  const container = useContainer();
  const messages = useWatch(liveInfoMessagesProvider(saleId));
  // Other kinds give false, which React doesn't draw; the won bids among them are taken up by
  // useCelebrations. Closing a tooltip removes its message from the live state, and with it the
  // tooltip.
  return messages.map(
    (message) =>
      message.kind === 'general' && (
        <VantorelTooltip
          key={message.id}
          mode="info"
          text={message.content}
          closable
          onClose={() => container.read(liveStateProvider(saleId).notifier).removeInfoMessage(message.id)}
        />
      ),
  );
}

/** One win after the other: each has its toast to itself, which goes when its lot is put up again. */
function useCelebrations(saleId: number, confetti: ConfettiController) {
  const container = useContainer();
  // Takes the first win in the list; later ones stay in the live state until their turn comes.
  const win = useWatch(liveInfoMessagesProvider(saleId), (all) => all.find(({ kind }) => kind === 'wonBid'));
  // Being set also works as a lock: while it is, no other win is celebrated.
  const [toast, setToast] = useState<{ lotId: number | undefined; takeOff: () => void }>();
  // Just after a win the lot can still be the current one, as 'tendered', and that must not take
  // the toast off. The same id in another kind means the lot is up again. Without a toast the id
  // is compared with undefined.
  const isOpenAgain = useWatch(
    currentLiveLotProvider(saleId),
    (lot) => lot !== undefined && lot.kind !== 'tendered' && lot.lot.id === toast?.lotId,
  );
  useEffect(() => {
    if (isOpenAgain) toast?.takeOff();
  }, [isOpenAgain, toast]);
  useEffect(() => {
    // With wins on lots 12 and 15, the first sets the toast and the second stops here. When the
    // toast is tapped, closed or expires, end clears the state, and as toast is a dependency the
    // effect runs again for 15.
    if (win?.kind !== 'wonBid' || toast) return;
    const { id, lotId, lotNum } = win;
    const end = () => setToast(undefined);
    confetti.play();
    const takeOff = NotificationSnackBar.showAsToast((s) => s.registrationCongrats, 'success', {
      bodyMessage: (s) => (lotNum === undefined ? s.liveSaleWonBidEmptyNum : s.liveSaleWonBid(lotNum)),
      leftIcon: 'checkCircle',
      onTap: end,
      onClose: end,
      onExpired: end,
    });
    setToast({ lotId, takeOff });
    // The toast already keeps the lot's id, so the message can go. If it stayed, the same win
    // would be celebrated again as soon as its toast ended.
    container.read(liveStateProvider(saleId).notifier).removeInfoMessage(id);
  }, [container, saleId, confetti, win, toast]);
}

function useLinkedLot({ saleId, scroll, onSectionPicked, takeLinkedLot }: Omit<Props, 'section' | 'camera'>) {
  const container = useContainer();
  const tile = LiveLotTile.getHeight(useAdaptative());
  // As an effect event it sees the current props and layout without being a dependency, so the
  // effect below can run on mount alone.
  const follow = useEffectEvent(() => {
    const lotId = takeLinkedLot();
    const place = container.read(lotIndexInListProvider({ saleId, lotId }));
    // A lot that isn't in the list, or no lot found for the link, leaves the section and the
    // scrolling as they are.
    if (place === undefined) return;
    // Without a current lot the count starts at 0, so the linked lot is looked for among the
    // coming ones.
    const current = container.read(currentLiveLotIndexProvider(saleId)) ?? 0;
    const isPast = place < current;
    if (isPast) onSectionPicked(pastLots);
    // Counts the tiles above the linked one. Past lots run backwards from the last sold: with
    // current 10 and place 7, lots 9 and 8 come before it, so 2. Coming lots start at the current
    // one: place 13 has 10, 11 and 12 before it, so 3.
    const before = isPast ? current - 1 - place : place - current;
    if (before === 0) return;
    // Passes the tiles before it with their gaps, and half a tile more. With a tile of 100 and a
    // gap of 10, say, 3 tiles give 330 + 50 = 380.
    const offset = (tile + tileGap) * before + tile / 2;
    // Left to the next animation frame, which gives the section picked above a chance to be drawn
    // before the scrolling starts.
    requestAnimationFrame(() => void scroll.animateTo(offset, 1000));
  });
  useEffect(() => follow(), []);
}

/**
 * Asked once, when the module loads. Where it is true, the style sheet follows the scrolling
 * without a script.
 */
const foldsAlone = CSS.supports('animation-timeline: scroll()');

/** Gives the style sheet what it folds the media up by; where that can't follow the scrolling, this does. */
function useFolding(
  frame: RefObject<HTMLElement | null>,
  header: RefObject<HTMLElement | null>,
  scroll: ScrollController,
) {
  // A layout effect runs before the browser paints, so the first picture already has its measures.
  // Both refs are set by then, as their elements are drawn whatever the state of the sale.
  useLayoutEffect(() => {
    const { style } = frame.current!;
    const scroller = scrollerOf(header.current!);
    // The numbers are written without a unit, so the style sheet can calculate with them and has
    // to multiply by 1px where it needs a length.
    const measure = () => {
      style.setProperty('--width', String(scroller.clientWidth));
      style.setProperty('--height', String(scroller.clientHeight));
      style.setProperty('--header', String(header.current!.offsetHeight));
    };
    measure();
    // Watches the header as well as the scroller, since the header can change its height with its
    // content while the window stays the same.
    const size = new ResizeObserver(measure);
    size.observe(scroller);
    size.observe(header.current!);
    // Where the style sheet can't follow by itself, each scroll writes the offset; elsewhere no
    // listener is added and stop stays undefined.
    const stop = foldsAlone
      ? undefined
      : scroll.addListener(() => style.setProperty('--scrolled', String(scroll.offset)));
    // Ends both subscriptions, so that neither writes to the frame after the room is gone.
    return () => {
      size.disconnect();
      stop?.();
    };
  }, [frame, header, scroll]);
}
