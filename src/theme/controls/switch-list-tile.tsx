/*
 * Draws a title beside a switch that holds no state: a tap reports the opposite of `value`, and
 * the switch turns once the owner passes that back.
 */
import { type ReactNode, useId } from 'react';
import look from './switch-list-tile.module.css';

export interface VantorelSwitchListTileProps {
  value: boolean;
  /** Absent: the switch is disabled. */
  onChanged?: (value: boolean) => void;
  title: ReactNode;
}

export function VantorelSwitchListTile({ value, onChanged, title }: VantorelSwitchListTileProps) {
  // The title can be any node, so the switch takes its name from the drawn element.
  const id = useId();
  return (
    <div className={look.tile}>
      <div id={id} className={look.title}>
        {title}
      </div>
      <input
        type="checkbox"
        role="switch"
        aria-checked={value}
        className={look.switch}
        aria-labelledby={id}
        checked={value}
        disabled={!onChanged}
        onChange={() => onChanged?.(!value)}
      />
    </div>
  );
}
