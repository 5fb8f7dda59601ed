/*
 * Draws a tick mark, and a tile that makes it tappable together with its label. Neither keeps
 * state: the mark changes only when the owner passes a new `value`.
 */
import type { ReactNode } from 'react';
import { Tap } from '../basics/tap';
import { classNames } from '../class-names';
import look from './checkbox.module.css';

/** The mark alone: what it stands for is said, and toggled, by the element around it. */
export function VantorelCheckbox({ value }: { value: boolean }) {
  return (
    <span aria-hidden className={look.mark}>
      <span className={classNames(look.square, value && look.ticked)} />
    </span>
  );
}

export interface VantorelCheckboxTileProps {
  value: boolean;
  label: ReactNode;
  /**
   * Gets the opposite of the current `value`: a tap on a ticked tile reports false.
   */
  onChanged: (value: boolean) => void;
}

export function VantorelCheckboxTile({ value, label, onChanged }: VantorelCheckboxTileProps) {
  return (
    <Tap role="checkbox" aria-checked={value} className={look.tile} onTap={() => onChanged(!value)}>
      <VantorelCheckbox value={value} />
      <span className={look.label}>{label}</span>
    </Tap>
  );
}
