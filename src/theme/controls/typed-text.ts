import { type FormEvent, type RefObject, useLayoutEffect, useRef, useState } from 'react';

/** Turns what was typed into what the field shows. */
export type TextInputFormatter = (text: string, previous: string) => string;

export const digitsOnly: TextInputFormatter = (text) => text.replace(/\D/g, '');

interface Options {
  input: RefObject<HTMLInputElement | null>;
  /** Text that the owner drives. */
  value: string | undefined;
  initialValue: string | undefined;
  formatters: readonly TextInputFormatter[];
  onChanged: ((text: string) => void) | undefined;
}

/** What a field holds while somebody types: formatted, with the cursor where it belongs. */
export function useTypedText({ input, value, initialValue, formatters, onChanged }: Options) {
  const shown = useRef(value ?? initialValue ?? '');
  const [initial] = useState(shown.current);
  const composing = useRef(false);

  // An equal text leaves the input, and so the cursor, alone.
  useLayoutEffect(() => {
    if (value === undefined || composing.current || input.current!.value === value) return;
    input.current!.value = value;
    shown.current = value;
  });

  const edit = (event: FormEvent<HTMLInputElement>) => {
    const field = event.currentTarget;
    if (!composing.current) {
      const formatted = formatters.reduce((result, format) => format(result, shown.current), field.value);
      if (formatted !== field.value) {
        const fromEnd = field.value.length - (field.selectionStart ?? field.value.length);
        field.value = formatted;
        const cursor = Math.max(0, formatted.length - fromEnd);
        field.setSelectionRange(cursor, cursor);
      }
    }
    if (field.value === shown.current) return;
    shown.current = field.value;
    onChanged?.(field.value);
  };

  return {
    defaultValue: initial,
    onInput: edit,
    onCompositionStart: () => {
      composing.current = true;
    },
    onCompositionEnd: (event: FormEvent<HTMLInputElement>) => {
      composing.current = false;
      edit(event);
    },
  };
}
