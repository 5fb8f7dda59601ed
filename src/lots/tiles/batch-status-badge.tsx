/*
 * Chooses the small badge that tells where a lot stands. A sold lot returns early with a bare
 * hammer icon; otherwise the first state that fits fills a tag: closed, timed with a running
 * countdown, in progress, or the time until the start. A lot without a date that fits none of
 * these gets no badge.
 */
import type { DozLotCard } from '#backend/api/lot';
import { DozLotCardExtension, isTimed } from '#domain/lot';
import { type S, useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { lotOnlineEndTimeProvider } from '#stores/bidding/online-lot';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelTag } from '#theme/basics/tag';
import { colors } from '#theme/colors';
import { textScale } from '#theme/text-scale';
import { onlineLotKey } from './online-lot-key';
import { OnlineTimer } from './online-timer';

const minute = 60_000;

/** How far away a start is (ms since the epoch), in whole units; the minutes of a past one are negative. */
export function timeToStart(start: number, s: Pick<S, 'dayShort'>): string {
  // Truncation drops the part of a unit that has begun: 4321 minutes ahead reads as 3 days, 90
  // minutes as 1h, and a start 5 minutes ago as -5m.
  const minutes = Math.trunc((start - Date.now()) / minute);
  if (minutes >= 24 * 60) return s.dayShort(Math.trunc(minutes / (24 * 60)));
  return minutes >= 60 ? `${Math.trunc(minutes / 60)}h` : `${minutes || 0}m`;
}

/** Sold, closed, still running, or about to start. */
export function BatchStatusBadge({ lot }: { lot: DozLotCard }) {
  const s = useTexts();
  if (DozLotCardExtension.isSold(lot)) return <VantorelIcon icon="hammer" size={14} label={s.tendered} />;
  const isInProgress = DozLotCardExtension.isLiveInProgress(lot);
  // Called as a plain function and not drawn as a component, so that a null result can be seen
  // below and no empty tag is left. It must therefore stay free of hooks.
  const content = () => {
    if (DozLotCardExtension.isClosed(lot))
      return <Text text={s.onlineClosedLot} color={colors.textPrimary} />;
    if (isTimed(lot)) return <Countdown lot={lot} />;
    if (isInProgress) return <Text text={s.inProgress} color={colors.textOnAccent} />;
    // The card's date is in seconds, the clock in milliseconds.
    return lot.date === undefined ? null : <Text text={timeToStart(lot.date * 1000, s)} />;
  };
  const shown = content();
  if (!shown) return null;
  return <VantorelTag color={isInProgress ? colors.accent : colors.grey800}>{shown}</VantorelTag>;
}

function Text({ text, color = colors.grey200 }: { text: string; color?: string }) {
  return <VantorelLabel text={text} size="button600" medium color={color} overflow="ellipsis" />;
}

function Countdown({ lot }: { lot: DozLotCard }) {
  const endTime = useWatch(lotOnlineEndTimeProvider(onlineLotKey.fromCard(lot)));
  return <OnlineTimer endTime={endTime} size="button600" />;
}

/** In px, for the estimated height of a tile. */
BatchStatusBadge.getHeight = (isTablet: boolean) =>
  VantorelTag.getAddedHeight() + (isTablet ? 20 : 12) * textScale();
