/*
 * Draws progress as two segments, done and remaining, and reports the value to screen readers
 * under the given label or a general one.
 */
import { useTexts } from '#l10n/s';
import { classNames } from '../class-names';
import look from './progress-bar.module.css';

/**
 * The two widths add up to the bar less 6px, which leaves room for a gap. In a bar of 200px, 40
 * percent gives 77px and 117px. At 0 percent the clamp turns -3px into 0 and holds the other
 * segment at 194px, so the sum stays the same.
 */
const width = (percent: number) => `clamp(0px, ${percent}% - 3px, 100% - 6px)`;

export interface VantorelProgressBarProps {
  /** A whole number from 0 to 100. */
  percent: number;
  'aria-label'?: string;
}

export function VantorelProgressBar({ percent, 'aria-label': label }: VantorelProgressBarProps) {
  const s = useTexts();
  return (
    <div
      role="progressbar"
      aria-label={label ?? s.progress}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      className={look.bar}
    >
      <div className={classNames(look.segment, look.done)} style={{ width: width(percent) }} />
      <div className={look.segment} style={{ width: width(100 - percent) }} />
    </div>
  );
}
