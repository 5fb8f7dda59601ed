import {
  type ReactNode,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { useTexts } from '#l10n/s';
import { classNames } from '../class-names';
import styles from './carousel.module.css';
import type { PageController } from './page-controller';

interface Props {
  pages: readonly ReactNode[];
  /** Owned by whoever shows the carousel. */
  controller: PageController;
  height?: number | string;
  showsDots?: boolean;
  /** Several pages leave what lies around them no swipe past the first or last one. */
  holdsSwipes?: boolean;
  /** Hears on each move which pages are on screen: two while one swipes. */
  onSeen?: (first: number, last: number) => void;
}

/** Pages to swipe through, with dots below them when there are several. */
export function VantorelCarousel({
  pages,
  controller,
  height,
  showsDots = true,
  holdsSwipes,
  onSeen,
}: Props) {
  const scroller = useRef<HTMLDivElement>(null);
  const tell = useEffectEvent((place: number) => onSeen?.(Math.floor(place + 0.01), Math.ceil(place - 0.01)));

  useLayoutEffect(() => {
    const element = scroller.current!;
    const show = (page: number, smooth: boolean) =>
      element.scrollTo({ left: page * element.clientWidth, behavior: smooth ? 'smooth' : 'instant' });
    const onScroll = () => {
      if (element.clientWidth === 0) return;
      const place = element.scrollLeft / element.clientWidth;
      controller.state = Math.round(place);
      tell(place);
    };
    // Turning the phone changes how far a page lies.
    const size = new ResizeObserver(() => show(controller.state, false));
    // A fresh one stands on its first page; asking for it would have the browser lay everything out at once.
    if (controller.state > 0) show(controller.state, false);
    size.observe(element);
    element.addEventListener('scroll', onScroll, { passive: true });
    const detach = controller.attach(show);
    return () => {
      detach();
      size.disconnect();
      element.removeEventListener('scroll', onScroll);
    };
  }, [controller]);

  return (
    <div className={styles.carousel} style={{ height }}>
      <div
        ref={scroller}
        className={classNames(styles.pages, holdsSwipes && pages.length > 1 && styles.holding)}
        role="group"
        aria-roledescription="carousel"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
        tabIndex={0}
      >
        {pages.map((page, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: pages are known by their place
          <div key={index} className={styles.page}>
            {page}
          </div>
        ))}
      </div>
      {showsDots && pages.length > 1 && (
        <VantorelPageIndicator controller={controller} count={pages.length} />
      )}
    </div>
  );
}

const mostDots = 5;

/** Dots for the pages; of many, a window of five moves along with the current one. */
export function VantorelPageIndicator({ controller, count }: { controller: PageController; count: number }) {
  const s = useTexts();
  const page = useSyncExternalStore(
    (changed) => controller.addListener(changed),
    () => controller.state,
  );
  const [first, setFirst] = useState(0);
  const last = Math.max(0, count - mostDots);
  // The window moves only when the current dot would leave it or reach an edge with more behind it.
  let start = Math.min(first, last);
  if (page <= start) start = Math.max(0, page - 1);
  if (page >= start + mostDots - 1) start = Math.min(last, page - mostDots + 2);
  if (start !== first) setFirst(start);
  return (
    <div className={styles.window} role="img" aria-label={`${s.page} ${page + 1} / ${count}`}>
      <div className={styles.dots} style={{ translate: `${-12 * start}px` }}>
        {Array.from({ length: count }, (_, index) => {
          const isEdge = (index === start && start > 0) || (index === start + mostDots - 1 && start < last);
          return (
            <span
              // biome-ignore lint/suspicious/noArrayIndexKey: dots are known by their place
              key={index}
              className={styles.dot}
              data-current={index === page || undefined}
              data-edge={(isEdge && index !== page) || undefined}
            />
          );
        })}
      </div>
    </div>
  );
}
