import { useId } from 'react';
import { equals } from '#values/equality';
import { VantorelLabel } from '../basics/label';
import { classNames } from '../class-names';
import look from './radio.module.css';

/** The mark alone: what it stands for is said, and chosen, by the element around it. */
export function VantorelRadio({ selected }: { selected: boolean }) {
  return (
    <span aria-hidden className={classNames(look.mark, selected && look.selected)}>
      <span className={look.dot} />
    </span>
  );
}

export interface VantorelRadioInputProps<T> {
  value: T;
  groupValue?: T;
  label: string;
  onChanged: (value: T | undefined) => void;
  /** The same for all of a group: the arrow keys then move within it. */
  name?: string;
}

export function VantorelRadioInput<T>({
  value,
  groupValue,
  label,
  onChanged,
  name,
}: VantorelRadioInputProps<T>) {
  const id = useId();
  return (
    <div className={look.input}>
      <input
        type="radio"
        className={look.button}
        name={name}
        aria-labelledby={id}
        checked={equals(value, groupValue)}
        onChange={() => onChanged(value)}
      />
      <VantorelLabel id={id} size="paragraph600" text={label} />
    </div>
  );
}
