import { type S, useTexts } from '#l10n/s';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import type { VantorelLabelSize } from '#theme/theme';
import { useEverySecond } from './every-second';

/** What is left until `end` (ms since the epoch), in its two largest units. */
export function remainingTime(end: number, s: Pick<S, 'dayShort' | 'onlineClosedLot'>): string {
  const left = end - Date.now();
  if (left < 0) return s.onlineClosedLot;
  const seconds = Math.floor(left / 1000);
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  if (hours >= 24) return s.dayShort(Math.floor(hours / 24));
  return hours > 0 ? `${hours}h ${minutes % 60}m` : `${minutes}m ${seconds % 60}s`;
}

/** Counts down to the end of a timed lot, given in Unix seconds. */
export function OnlineTimer({ endTime, size }: { endTime: number; size: VantorelLabelSize }) {
  const s = useTexts();
  const text = useEverySecond(() => remainingTime(endTime * 1000, s));
  return <VantorelLabel text={text} size={size} medium color={colors.grey200} overflow="ellipsis" />;
}
