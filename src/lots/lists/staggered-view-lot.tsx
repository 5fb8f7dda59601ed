/*
 * Lays lots out in columns from heights computed beforehand, so cells can be placed without being
 * measured and only those near the screen are mounted. The measured width and the viewer's photos
 * give the heights, `masonry` turns these into positions, and `useMountedCells` picks the run to
 * draw. Separately it remembers the lot last opened, and scrolls by estimated row heights when a
 * pager reports another one.
 */
import {
  type ComponentType,
  type RefObject,
  useCallback,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { DozLotCard } from '#backend/api/lot';
import type { Viewer } from '#domain/censorship';
import { DozLotCardExtension } from '#domain/lot';
import { useContainer, useListen, useWatch } from '#state/react';
import { lotToScrollToStateProvider } from '#stores/catalogue/lot-to-scroll-to';
import { viewerProvider } from '#stores/user/viewer';
import { useAdaptative } from '#theme/adaptative';
import { ShimmerCard } from '#theme/basics/shimmer';
import { photoRatio } from '../photos/lot-image';
import { BatchTile, type BatchTileProps } from '../tiles/batch-tile';
import { useKeptPlace } from './kept-place';
import { lotKeys } from './lot-keys';
import { masonry } from './masonry';
import { scrollerOf, useMountedCells } from './mounted-cells';
import styles from './staggered-view-lot.module.css';
import { getHeightToScroll, getTileHeight, labelSectionHeight, placeholderHeight } from './tile-height';
import type { TileOrigin } from './tile-origin';

interface Props {
  lots: readonly DozLotCard[];
  onTap: (lot: DozLotCard) => void;
  origin: TileOrigin;
  showLabel?: boolean;
  /** Shows where further lots will be. */
  isLoadingMore?: boolean;
  /** Draws one lot, where the list knows more of it than the house's record. */
  tile?: ComponentType<BatchTileProps>;
}

export const skeletonHeights = [250, 145, 200, 170, 230, 200, 160, 240];
const [gapAcross, gapDown] = [8, 12];

/**
 * Lots in columns, each as tall as its photo needs. It scrolls with the page around it, and follows the user who
 * swipes from lot to lot in a pager above it.
 */
export function StaggeredViewLot(props: Props) {
  const { lots, onTap, origin, showLabel = false, isLoadingMore = false, tile: Tile = BatchTile } = props;
  const grid = useRef<HTMLUListElement>(null);
  const isTablet = useAdaptative().size === 'tablet';
  const columns = isTablet ? 3 : 2;
  // For 374 px and two columns this is (374 - 8) / 2 = 183. Before the first measurement it is
  // negative, and the layout stays empty.
  const width = (useWidth(grid) - (columns - 1) * gapAcross) / columns;
  const viewer = useWatch(viewerProvider);
  const layout = useMemo(() => {
    if (width <= 0) return masonry([], columns, gapDown);
    const foot = labelSectionHeight(showLabel, isTablet);
    const heights = lots.map((lot) => pictureHeight(lot, viewer, width) + foot);
    // The skeletons come after the lots, so an index below `lots.length` means the same lot in the
    // layout and in the list.
    return masonry(isLoadingMore ? [...heights, ...skeletonHeights] : heights, columns, gapDown);
  }, [lots, viewer, width, columns, showLabel, isTablet, isLoadingMore]);
  useKeptPlace(grid, layout, lots);
  const { start, end } = useMountedCells(grid, layout, lots.length);

  // Where the next followed scroll starts from: the lot last tapped, or the last one the pager led
  // to.
  const lastIndex = useRef(0);
  const latest = useRef({ lots, onTap });
  useLayoutEffect(() => {
    latest.current = { lots, onTap };
  });
  // Stays the same function for the grid's whole life and reads the current lots and handler from
  // the ref, so new props don't give the tiles a new `onTap`. A lot that is no longer in the list
  // counts as the first.
  const open = useCallback((lot: DozLotCard) => {
    lastIndex.current = Math.max(0, latest.current.lots.indexOf(lot));
    latest.current.onTap(lot);
  }, []);

  const container = useContainer();
  useListen(lotToScrollToStateProvider, (target) => {
    // Ignores the reset made below, a target whose id doesn't match the lot at that place, and
    // lots that don't begin a row. With two columns only even places scroll.
    if (!target || lots[target.index]?.id !== target.lotId || target.index % columns !== 0) return;
    // Uses the estimates of `getTileHeight` rather than the layout: a lot without a photo counts
    // 150 in all here, but 150 plus its label there.
    const heights = lots.map((lot) => getTileHeight(lot, { width, showLabel, isTablet }));
    const distance = getHeightToScroll(columns, heights, lastIndex.current, target.index);
    // Moved on before the frame runs, so a target that follows quickly is measured from this one.
    lastIndex.current = target.index;
    requestAnimationFrame(() => {
      // The grid may be gone by the time the frame comes; the target is cleared all the same.
      if (grid.current) scrollerOf(grid.current).scrollTop += distance;
      container.read(lotToScrollToStateProvider.notifier).state = undefined;
    });
  });

  // Covers the mounted lots only. Past the last lot there is no key, and the skeletons below get
  // "more 0", "more 1" and so on.
  const keys = lotKeys(lots.slice(start, end).map(({ id }) => id));
  const cells = [];
  // `end` can still belong to a longer, earlier layout, so it is cut to the cells that exist now.
  for (let index = start; index < Math.min(end, layout.tops.length); index++) {
    const lot = lots[index];
    cells.push(
      <li
        key={keys[index - start] ?? `more ${index - lots.length}`}
        className={styles.cell}
        aria-posinset={index + 1}
        aria-setsize={lots.length}
        aria-hidden={!lot || undefined}
        style={{
          width,
          left: layout.columns[index]! * (width + gapAcross),
          top: layout.tops[index],
          height: layout.heights[index],
        }}
      >
        {lot ? (
          <Tile lot={lot} onTap={open} showLabel={showLabel} origin={origin} />
        ) : (
          <ShimmerCard height={layout.heights[index]!} />
        )}
      </li>,
    );
  }
  // Takes the height of the whole layout, so the scroll range is right however few cells are
  // mounted.
  return (
    <ul ref={grid} className={styles.grid} style={{ height: layout.height }} aria-busy={isLoadingMore}>
      {cells}
    </ul>
  );
}

/** The grid of a loaded list without labels. */
export function SuccessGridView(props: Omit<Props, 'showLabel' | 'tile'>) {
  return <StaggeredViewLot {...props} />;
}

/**
 * A photo with a path but no known ratio is given a square, 183 px high at a width of 183.
 */
function pictureHeight(lot: DozLotCard, viewer: Viewer, width: number): number {
  const photo = DozLotCardExtension.getPhoto(lot, viewer);
  return photo?.path ? width / (photoRatio(photo) ?? 1) : placeholderHeight;
}

/**
 * Is 0 at the first drawing. The layout effect measures before the browser paints, and the
 * observer follows later changes such as a turned phone.
 */
function useWidth(ref: RefObject<HTMLElement | null>): number {
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    const element = ref.current!;
    const measure = () => setWidth(element.clientWidth);
    measure();
    const size = new ResizeObserver(measure);
    size.observe(element);
    return () => size.disconnect();
  }, [ref]);
  return width;
}
