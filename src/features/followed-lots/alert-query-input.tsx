/*
 * Provides the text field for an alert's keywords and the rules for refining them. The caller
 * holds the text and gets each change. Where a saved text is given, emptying the field brings it
 * back, so an existing alert does not end up with an empty one.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import { useTexts } from '#l10n/s';
import { straightQuotes } from '#platform/signs';
import { FormValue } from '#state/form-value';
import { BulletPointList } from '#theme/basics/bullet-point-list';
import { VantorelLabel } from '#theme/basics/label';
import { StringFormField } from '#theme/controls/string-form-field';
import type { TextInputFormatter } from '#theme/controls/typed-text';
import styles from './alert-sheets.module.css';

interface Props {
  ref?: Ref<HTMLInputElement>;
  value: string;
  /** Comes back when the field is emptied. */
  saved?: string;
  autofocus?: boolean;
  onChanged: (text: string) => void;
}

/** What an alert looks for. */
export function AlertQueryInput({ ref, value, saved = '', autofocus, onChanged }: Props) {
  const s = useTexts();
  const input = useRef<HTMLInputElement>(null);
  // The field needs its own ref to select the text, so the caller's ref is given the same element.
  useImperativeHandle(ref, () => input.current!, []);
  const orSaved: TextInputFormatter = (text) => {
    // A new alert has no saved text, and its field may stay empty.
    if (text || !saved) return text;
    // Selected, so that whoever goes on typing replaces it.
    setTimeout(() => input.current?.select());
    // The text reaches the field only after this return, which is why the selecting waits for a
    // timer.
    return saved;
  };
  return (
    <StringFormField
      ref={input}
      value={FormValue.valid(value)}
      aria-label={s.keyword}
      textInputAction="done"
      maxLength={255}
      autofocus={autofocus}
      inputFormatters={[straightQuotes, orSaved]}
      onChanged={onChanged}
    />
  );
}

/** How to find more exactly what one looks for. */
export function RefineHelp() {
  const s = useTexts();
  // The texts also serve as keys, so they have to differ.
  const rules = [s.refineAlertQuoteRule, s.refineAlertHyphenRule, s.refineAlertAsteriskRule];
  return (
    <div className={styles.help}>
      <VantorelLabel as="p" text={s.refineAlert} size="paragraph500" />
      <BulletPointList
        items={rules.map((rule) => <VantorelLabel key={rule} text={rule} size="paragraph500" />)}
      />
    </div>
  );
}
