/*
 * Stands in for a live sale that can't be shown: notices for an error, an ended room or an app off
 * screen, and shimmering shapes while content loads. The notices share one centred message, with a
 * button beneath where there is something to do. The error notice leaves retrying to its caller,
 * whereas the closed one finds its own way out through the navigator. Nothing here keeps state.
 */
import type { ReactNode } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerContainer, ShimmerText } from '#theme/basics/shimmer';
import { VantorelButton } from '#theme/controls/button';
import styles from './other-layouts.module.css';

interface MessageProps {
  icon: VantorelIconsType;
  title: string;
  description: string;
  /**
   * Placed under the description; the paused notice gives none, as it offers no action.
   */
  children?: ReactNode;
}

/**
 * The status role makes this a polite live region, so a screen reader can tell of the notice
 * without focus moving to it.
 */
function Message({ icon, title, description, children }: MessageProps) {
  return (
    <div className={styles.message} role="status">
      <VantorelIcon icon={icon} size={40} />
      <VantorelLabel as="h2" text={title} size="titleEdito" medium textAlign="center" />
      <VantorelLabel as="p" text={description} size="paragraph500" textAlign="center" />
      {children}
    </div>
  );
}

/**
 * The label is fixed but the action is the caller's: it asks again after an error, and leaves the
 * page once the room is closed.
 */
function RetryButton({ onTap }: { onTap: () => void }) {
  const s = useTexts();
  return <VantorelButton type="primary" size="expanded" label={s.liveSaleUnknownErrorRetry} onTap={onTap} />;
}

interface ErrorProps {
  /**
   * A closed room is no reason here, because it has its own layout with a way out in place of a
   * retry.
   */
  reason: 'unknownError' | 'lostConnectivity';
  onRetry: () => void;
}

export function LiveSaleErrorLayout({ reason, onRetry }: ErrorProps) {
  const s = useTexts();
  // The const assertions keep each icon name a literal; widened to string, it would not fit the
  // icon type when spread into the message.
  const message =
    reason === 'unknownError'
      ? ({
          icon: 'auctions',
          title: s.liveSaleUnknownErrorTitle,
          description: s.liveSaleNotStartedDescription,
        } as const)
      : ({
          icon: 'wifiSlash',
          title: s.liveSaleLostConnectivityTitle,
          description: s.liveSaleLostConnectionDescription,
        } as const);
  return (
    <Message {...message}>
      <RetryButton onTap={onRetry} />
    </Message>
  );
}

/** The room has ended the connection: there is nothing to come back to but the page below. */
export function LiveSaleClosedLayout() {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  // With more than one live layer, this one is closed by its id and the one below appears. When it
  // is the last, closing would leave nothing, so the list of sales is opened instead.
  const leave = () => (navigator.live.length > 1 ? navigator.close(id) : void navigator.goTo('SalesLayout'));
  return (
    <Message icon="auctions" title={s.liveSaleClosedTitle} description={s.liveSaleClosedDescription}>
      <RetryButton onTap={leave} />
    </Message>
  );
}

/** The app is not on screen; some devices show it in miniature all the same. */
export function Paused() {
  const s = useTexts();
  return (
    <Message
      icon="eyes"
      title={s.liveSaleLostWindowFocusTitle}
      description={s.liveSaleLostWindowFocusDescription}
    />
  );
}

/**
 * As high as the paragraph's font size, so that a bar takes about the room of the text it stands
 * for.
 */
const bar = 'var(--font-size-paragraph500)';
/**
 * Widths are multiples of one theme size: 4 units become calc(4 * var(--size700)), and so follow
 * the theme when it changes.
 */
const Bar = ({ units }: { units: number }) => (
  <ShimmerText height={bar} width={`calc(${units} * var(--size700))`} />
);

/** The shape of what is to come. */
export function LiveSaleLoadingLayout() {
  // Marked busy for assistive technology, since the bars hold no text to read.
  return (
    <div className={styles.loading} aria-busy>
      <div className={styles.media}>
        <ShimmerContainer height="100%" />
      </div>
      <div className={styles.row}>
        <Bar units={4} />
        <ShimmerText height={bar} width="calc(2 * var(--size600))" />
      </div>
      <div className={styles.band}>
        <Bar units={2} />
        <Bar units={1} />
        <Bar units={1} />
      </div>
      <div className={styles.lines}>
        <Bar units={6} />
        <Bar units={2} />
      </div>
      <div className={styles.row}>
        <Bar units={1} />
        <Bar units={1} />
      </div>
      <div className={styles.list} />
    </div>
  );
}

/** A row of lots that are on their way. */
export function LoadingLot() {
  // One square for the picture and three equal bars for the text beside it.
  return (
    <div className={styles.lot}>
      <ShimmerContainer height="var(--size700)" width="var(--size700)" />
      <div className={styles.lines}>
        <Bar units={4} />
        <Bar units={4} />
        <Bar units={4} />
      </div>
    </div>
  );
}
