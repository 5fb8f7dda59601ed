/*
 * Edits a range of whole numbers as two texts and hands over numbers only on confirming. The two
 * texts are the only state: each render reads them into a new `RangeValue` and derives from it
 * whether it may be confirmed. Initial and reset values go the other way, from numbers to text. A
 * tap on the button first reports the range through `onChanged` and then closes the page's own
 * layer.
 */
import { useState } from 'react';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelLabel } from '../basics/label';
import { colors } from '../colors';
import { VantorelButton } from '../controls/button';
import { ImmutableFormTextField } from '../controls/immutable-form-text-field';
import { VantorelAppBar } from '../pages/app-bar';
import { PageFrame } from '../pages/page-frame';
import { FilterResetButton } from './filter-reset-button';
import styles from './min-max-filter.module.css';

/** Either bound may be absent. */
export class RangeValue {
  constructor(
    readonly min?: number,
    readonly max?: number,
  ) {}

  toString(): string {
    return [this.min, this.max].filter((bound) => bound !== undefined).join(' | ');
  }
}

interface Props {
  title: string;
  resetLabel: string;
  initialValue: RangeValue;
  /** What the reset action fills in: nothing, unless given. */
  resetValue?: RangeValue;
  minLabel: string;
  maxLabel: string;
  errorText: string;
  confirmLabel: string;
  onChanged: (value: RangeValue) => void;
}

/** The marks that group digits by three don't count. */
function read(text: string): number | undefined {
  // A mark goes only where a digit stands before it and exactly three digits follow: `1.234.567`
  // becomes 1234567, while `1.5` and `12,50` keep theirs, fail the test below and give undefined,
  // as an empty field does.
  const number = text.replace(/(?<=\d)[\s.,'’](?=\d{3}(?!\d))/g, '');
  return /^\s*[+-]?\d+\s*$/.test(number) ? Number.parseInt(number, 10) : undefined;
}
const write = (bound: number | undefined) => bound?.toString() ?? '';

/** A page that edits a range of whole numbers and reports it when it is confirmed. */
export function MinMaxFilter(props: Props) {
  const { title, resetLabel, initialValue, resetValue = new RangeValue(), minLabel, maxLabel } = props;
  const navigator = useNavigator();
  const { id } = useLayer();
  // What was typed stays in the fields, also when it is no number.
  const [min, setMin] = useState(write(initialValue.min));
  const [max, setMax] = useState(write(initialValue.max));
  const value = new RangeValue(read(min), read(max));
  // An absent bound leaves the range open, so nothing is compared. Two equal bounds are refused: 5
  // and 5 is an error, 5 and 6 is not.
  const isValid = value.min === undefined || value.max === undefined || value.min < value.max;

  // Only refills the fields; the caller hears of it once the range is confirmed.
  const reset = () => {
    setMin(write(resetValue.min));
    setMax(write(resetValue.max));
  };
  const confirm = () => {
    props.onChanged(value);
    navigator.close(id);
  };
  return (
    <PageFrame
      bar={
        <VantorelAppBar
          title={title}
          showBackButton
          action={<FilterResetButton label={resetLabel} onTap={reset} />}
        />
      }
    >
      <div className={styles.fields}>
        <ImmutableFormTextField value={min} hint={minLabel} keyboardType="number" onChanged={setMin} />
        <ImmutableFormTextField
          value={max}
          hint={maxLabel}
          keyboardType="number"
          hasError={!isValid}
          onChanged={setMax}
        />
        {!isValid && (
          <VantorelLabel text={props.errorText} size="paragraph500" color={colors.textError} as="p" />
        )}
      </div>
      <div className={styles.confirm}>
        <VantorelButton
          type="primary"
          size="expanded"
          rounded
          labelSize="button500"
          label={props.confirmLabel}
          enabled={isValid}
          onTap={confirm}
        />
      </div>
    </PageFrame>
  );
}
