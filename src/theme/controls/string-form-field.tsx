import { useTexts } from '#l10n/s';
import { type FormFieldCommonError, type FormValue, messageOf, textOf } from '#state/form-value';
import { FormTextField, type FormTextFieldProps } from './form-text-field';

type Given = Omit<FormTextFieldProps, 'value' | 'initialValue' | 'error' | 'enabled' | 'autocorrect'>;

interface Props extends Given {
  /** What the form's state makes of the typed text: it decides, the field shows text and error. */
  value: FormValue<string>;
  /** Says more than the common texts do. */
  errorText?: (error: FormFieldCommonError) => string | undefined;
}

/** A single-line field of a form. Each change goes to the form, whose answer comes back as `value`. */
export function StringFormField({ value, errorText, textCapitalization = 'words', ...rest }: Props) {
  const s = useTexts();
  const error =
    value.kind === 'notValid' ? (errorText?.(value.error) ?? messageOf(value.error, s)) : undefined;
  return (
    <FormTextField {...rest} textCapitalization={textCapitalization} value={textOf(value)} error={error} />
  );
}
