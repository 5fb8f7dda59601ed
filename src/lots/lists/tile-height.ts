import type { DozLotCard } from '#backend/api/lot';
import { textScale } from '#theme/text-scale';
import { photoRatio } from '../photos/lot-image';
import { BatchStatusBadge } from '../tiles/batch-status-badge';

export const placeholderHeight = 150;

/** Below the picture of a tile. */
export function labelSectionHeight(showLabel: boolean, isTablet: boolean): number {
  const scale = textScale();
  const row = Math.max(BatchStatusBadge.getHeight(isTablet), 20 * scale);
  return (showLabel ? 16 + 14 * scale : 8) + row;
}

/** How much a list scrolls past a tile on the way to another one; an estimate, where there is no photo. */
export function getTileHeight(
  { photo }: DozLotCard,
  { width, showLabel, isTablet }: { width: number; showLabel: boolean; isTablet: boolean },
): number {
  const ratio = photoRatio(photo);
  return ratio ? width / ratio + labelSectionHeight(showLabel, isTablet) : placeholderHeight;
}

/** How far to scroll from one tile to another; negative when the way leads up. */
export function getHeightToScroll(
  columns: number,
  heights: readonly number[],
  from: number,
  to: number,
): number {
  const last = heights.length - 1;
  const [low, high] = [from, to].map((index) => Math.min(index, last)).sort((a, b) => a - b);
  let sum = 0;
  for (let index = low!; index < high!; index += columns) sum += heights[index]!;
  return sum * Math.sign(to - from);
}
