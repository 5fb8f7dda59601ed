/*
 * Shows an amount as a rounded number whose places roll to their new values, beside a spoken text
 * that holds the whole number at once. React renders empty cells, one for each digit; the layout
 * effect then fills and moves them by hand. What each place is doing lives in a ref, so it
 * outlasts renders and frames can change it without causing one. When the digits change, the
 * effect sets new targets, draws once before the browser paints, and asks for frames until each
 * place rests.
 */
import { type CSSProperties, useLayoutEffect, useRef } from 'react';
import { Spoken } from '../basics/spoken';
import { classNames } from '../class-names';
import type { VantorelLabelSize } from '../theme';
import styles from './animated-amount-label.module.css';

interface Props {
  /** Shown as the nearest whole number. */
  amount: number;
  currencySymbol: string;
  color?: string;
  textAlign?: 'left' | 'right' | 'center' | 'justify' | 'start' | 'end';
  size: VantorelLabelSize;
  fontWeight: 400 | 500;
}

const duration = 300;
/** Amounts that change again within this time can't be followed by eye: their digits jump. */
const tooSoon = 100;

/** One place of the number. It rolls through every value of the number that ends there: 1234 has 1, 12, 123, 1234. */
interface Place {
  /**
   * Can be a fraction, when the target changed in the middle of a roll.
   */
  from: number;
  to: number;
  at: number;
  /**
   * Time of the first frame of this roll; undefined until that frame comes.
   */
  start: number | undefined;
  /**
   * Begins as false even where nothing has to move, so that the first draw fills the empty cell.
   */
  rests: boolean;
}

/** Halves go away from zero. */
const nearest = (amount: number) => Math.sign(amount) * Math.round(Math.abs(amount));

/** An amount whose digits roll like an odometer when it changes. */
export function VantorelAnimatedAmountLabel(props: Props) {
  const { amount, currencySymbol, color, textAlign = 'left', size, fontWeight } = props;
  const whole = nearest(amount);
  const digits = String(Math.abs(whole));
  const row = useRef<HTMLSpanElement>(null);
  const places = useRef(new Map<number, Place>());
  const changedAt = useRef(Number.NEGATIVE_INFINITY);

  useLayoutEffect(() => {
    const cells = [...row.current!.querySelectorAll<HTMLElement>('[data-place]')];
    const known = places.current;
    const now = performance.now();
    const jumps = now - changedAt.current < tooSoon;
    // The first run only fills the map and doesn't count as a change, so an update right after
    // mounting still rolls.
    if (known.size) changedAt.current = now;
    for (const key of known.keys()) if (key > digits.length) known.delete(key);
    for (let key = 1; key <= digits.length; key++) {
      // Key 1 is the last digit: for 1300, key 1 aims at 1300, key 2 at 130, key 3 at 13 and key 4
      // at 1.
      const to = Number(digits.slice(0, digits.length - key + 1));
      const place = known.get(key);
      // A new place has no earlier value to roll from, so it stands at its target at once.
      if (!place || jumps) known.set(key, { from: to, to, at: to, start: undefined, rests: false });
      else if (place.to !== to) Object.assign(place, { from: place.at, to, start: undefined, rests: false });
    }

    let frame = 0;
    const draw = (now?: number) => {
      let moves = false;
      for (const cell of cells) {
        const place = known.get(Number(cell.dataset.place))!;
        if (place.rests) continue;
        if (now !== undefined) {
          // Places that set out together share this time and the same duration, so they stop
          // together however far each has to go.
          place.start ??= now;
          const passed = Math.min(1, (now - place.start) / duration);
          place.at = place.from + (place.to - place.from) * passed;
        }
        place.rests = place.at === place.to;
        moves ||= !place.rests;
        roll(cell, place.at);
      }
      if (moves) frame = requestAnimationFrame(draw);
    };
    draw();
    // Ends the old loop before the next effect starts one with its own cells.
    return () => cancelAnimationFrame(frame);
  }, [digits]);

  const token = size.replace(/[A-Z]/, (letter) => `-${letter.toLowerCase()}`);
  const font = {
    color,
    fontWeight,
    '--font-size': `var(--font-size-${token})`,
    '--line-height': `var(--line-height-${token})`,
  } as CSSProperties;
  return (
    <span className={styles.label} data-align={textAlign} style={font}>
      {/* Voices take groups of digits for numbers of their own. */}
      <Spoken text={`${whole} ${currencySymbol}`} />
      <span ref={row} className={styles.row} aria-hidden>
        <span className={classNames(styles.minus, whole < 0 && styles.negative)}>
          <span>-</span>
        </span>
        {[...digits].map((_, index) => {
          // Counted from the right, so that existing digits keep their elements when one is added
          // in front.
          const place = digits.length - index;
          return [
            <span key={place} className={styles.cell} data-place={place}>
              <span />
              <span />
            </span>,
            place > 1 && place % 3 === 1 && <span key={`after ${place}`}> </span>,
          ];
        })}
        <span> {currencySymbol}</span>
      </span>
    </span>
  );
}

/** Between two values the one moves up and fades while the next rises from below. */
function roll(cell: HTMLElement, value: number) {
  // At 129.25 the 9 has moved up by 25% with opacity 0.75, and the 0 stands 75% below with 0.25.
  const whole = Math.trunc(value);
  const part = value - whole;
  const [going, coming] = cell.children as unknown as [HTMLElement, HTMLElement];
  const digit = String(whole % 10);
  if (going.textContent !== digit) {
    going.textContent = digit;
    coming.textContent = String((whole + 1) % 10);
  }
  going.style.transform = `translateY(${-part * 100}%)`;
  going.style.opacity = String(1 - part);
  coming.style.transform = `translateY(${(1 - part) * 100}%)`;
  coming.style.opacity = String(part);
}
