import { type FormEvent, type RefObject, useLayoutEffect, useRef, useState } from 'react';

/** Turns what was typed into what the field shows. */
export type TextInputFormatter = (text: string, previous: string, isPasted?: boolean) => string;

export const digitsOnly: TextInputFormatter = (text) => text.replace(/\D/g, '');

/** Unlike the browser's own limit it counts what the other formatters leave of a pasted text. */
export const atMost =
  (length: number): TextInputFormatter =>
  (text, previous) =>
    text.length > length && text.length === previous.length + 1 ? previous : text.slice(0, length);

const isBackspace = (event: Event) => 'inputType' in event && event.inputType === 'deleteContentBackward';

/** More than a key or digits was written elsewhere: pasted, suggested or filled in. Some keyboards have a key for 00. */
const isPaste = (event: Event) => {
  const { data, inputType } = event as InputEvent;
  const isTyped = typeof data === 'string' && /^(\d*|.)$/.test(data);
  return !isTyped && !inputType?.startsWith('delete');
};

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
  const [initial] = useState(value ?? initialValue ?? '');
  const shown = useRef(initial);
  const given = useRef(value);
  const reported = useRef<string[]>([]);
  const composing = useRef(false);

  // The owner may take an edit up later, while more is typed, and leave out the spaces around it: until somebody has
  // left the field its text is old, not another.
  useLayoutEffect(() => {
    const field = input.current!;
    if (value === undefined || composing.current) return;
    const isNew = value !== given.current;
    given.current = value;
    if (field.value === value) {
      reported.current = [];
      return;
    }
    if (document.activeElement === field) {
      const echo = reported.current.indexOf(value.trim());
      reported.current = reported.current.slice(echo + 1);
      if (!isNew || echo >= 0) return;
    }
    field.value = value;
    shown.current = value;
    reported.current = [];
  });

  const edit = (event: FormEvent<HTMLInputElement>) => {
    const field = event.currentTarget;
    if (!composing.current) {
      const isPasted = isPaste(event.nativeEvent);
      const formatted = formatters.reduce(
        (result, format) => format(result, shown.current, isPasted),
        field.value,
      );
      if (formatted !== field.value) {
        const cursor = field.selectionStart ?? field.value.length;
        const fromEnd = field.value.length - cursor;
        // A mark that was deleted is back: from behind it nobody could delete any further.
        const isBack = formatted === shown.current && isBackspace(event.nativeEvent);
        const isCut = field.value.startsWith(formatted);
        field.value = formatted;
        const next = isBack || isCut ? cursor : Math.max(0, formatted.length - fromEnd);
        field.setSelectionRange(next, next);
      }
    }
    if (field.value === shown.current) return;
    shown.current = field.value;
    if (value !== undefined) reported.current.push(field.value.trim());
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
