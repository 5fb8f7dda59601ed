/*
 * Writes out the time that is left on a lot and renews it every second. The text is worked out
 * afresh from the clock each time, not counted down, so a late tick doesn't make it drift.
 */
import { type S, useTexts } from '#l10n/s';
import { useEverySecond } from '#lots/tiles/every-second';
import { VantorelLabel } from '#theme/basics/label';

/** What is left until `end` (Unix seconds), to the second. */
export function timeLeft(end: number, s: Pick<S, 'daysAbbreviate'>): string {
  // Held at 0 once the end has passed. With 93,784 seconds left there are 1563 full minutes, 26
  // hours and 1 day, which gives 1d 2h 3m 4s.
  const seconds = Math.max(0, Math.floor(end - Date.now() / 1000));
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  // The tests use the totals and the texts the remainders, so an even hour reads 1h 0m 0s. The
  // seconds are always there, and the text is never empty.
  return [
    days > 0 && `${days}${s.daysAbbreviate}`,
    hours > 0 && `${hours % 24}h`,
    minutes > 0 && `${minutes % 60}m`,
    `${seconds % 60}s`,
  ]
    .filter(Boolean)
    .join(' ');
}

export function OnlineLotTimer({ endTime }: { endTime: number }) {
  const s = useTexts();
  const text = useEverySecond(() => timeLeft(endTime, s));
  return <VantorelLabel text={text} size="paragraph500" medium />;
}
