import { useRef, useState } from 'react';
import { equals } from '#values/equality';
import { VantorelIcon } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import look from './selector-input.module.css';

export interface VantorelSelectorInputProps<T> {
  hint?: string;
  /** The chosen value; the field follows it when its owner changes it. */
  initialValue?: T;
  /** Label and value of each choice, in order. Two may read the same. */
  items: Iterable<readonly [label: string, value: T]>;
  onChanged: (value: T) => void;
  enabled?: boolean;
  'aria-label'?: string;
}

/** A drop-down field: the platform's own list of choices. */
export function VantorelSelectorInput<T>({
  hint,
  initialValue,
  items,
  onChanged,
  enabled = true,
  'aria-label': label = hint,
}: VantorelSelectorInputProps<T>) {
  const [selection, setSelection] = useState({ given: initialValue, value: initialValue });
  if (!equals(selection.given, initialValue)) setSelection({ given: initialValue, value: initialValue });
  const choices = [...items];
  const selected = choices.findIndex(([, value]) => value !== undefined && equals(value, selection.value));
  const selectedBefore = useRef(selected);
  const choose = (value: T) => {
    setSelection({ given: initialValue, value });
    onChanged(value);
  };
  return (
    <div className={look.selector}>
      <select
        className={look.input}
        aria-label={label}
        disabled={!enabled}
        value={selected}
        onChange={(event) => choose(choices[Number(event.currentTarget.value)]![1])}
      >
        {selected < 0 && (
          <option value={-1} disabled hidden>
            {hint}
          </option>
        )}
        {choices.map(([text, value], index) => (
          // Picking the same again is a choice too, though no change.
          <option
            // biome-ignore lint/suspicious/noArrayIndexKey: texts can repeat, and an option holds nothing else
            key={index}
            value={index}
            onPointerDown={() => {
              selectedBefore.current = selected;
            }}
            onClick={() => index === selectedBefore.current && choose(value)}
          >
            {text}
          </option>
        ))}
      </select>
      <span aria-hidden className={look.label}>
        <VantorelLabel
          size="paragraph500"
          text={choices[selected]?.[0] ?? hint ?? ''}
          maxLines={1}
          overflow="ellipsis"
          autoSize
        />
      </span>
      <span className={look.arrow}>
        <VantorelIcon icon="arrowDown" size={20} />
      </span>
    </div>
  );
}
