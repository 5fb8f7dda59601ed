import type { AdaptativeSize } from './adaptative';

const decimal = (value: number) => (Number.isInteger(value) ? value.toFixed(1) : String(value));

/** The unit of gaps and sizes: a level is 4 px; a tablet may have a level of its own. */
export class SpacingLevel {
  readonly tabletValue: number | undefined;

  constructor(
    readonly level: number,
    { tabletValue }: { tabletValue?: number } = {},
  ) {
    const levels = tabletValue === undefined ? [level] : [level, tabletValue];
    if (levels.some((value) => value < 0)) {
      throw new RangeError(`Spacing level cannot be negative: ${decimal(level)}`);
    }
    if (levels.some((value) => !Number.isInteger(value * 2))) {
      throw new RangeError(`Spacing level must be a multiple of 0.5: ${decimal(level)}`);
    }
    this.tabletValue = tabletValue;
  }

  toDp(size: AdaptativeSize): number {
    return 4 * (size === 'tablet' ? (this.tabletValue ?? this.level) : this.level);
  }

  /** A length for style sheets, which follows the class of screen by itself. */
  get css(): string {
    const phone = this.toDp('mobile');
    const tablet = this.toDp('tablet');
    return phone === tablet ? `${phone}px` : `calc(${phone}px + var(--tablet) * ${tablet - phone}px)`;
  }
}

/** Elements take a plain number for a level that is the same on every screen. */
export type Spacing = SpacingLevel | number;

export function spacingCss(spacing: Spacing): string {
  return (typeof spacing === 'number' ? new SpacingLevel(spacing) : spacing).css;
}
