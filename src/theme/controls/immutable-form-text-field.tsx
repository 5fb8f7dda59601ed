/*
 * Narrows FormTextField to a few props and makes `value` required, so the owner holds the text:
 * edits go out through `onChanged` and must come back as `value`.
 */
import { FormTextField, type FormTextFieldProps } from './form-text-field';

/** A field whose text follows its owner's state. */
export function ImmutableFormTextField({
  value,
  hasError,
  prefixIcon,
  hint,
  onChanged,
  ...attributes
}: Pick<
  FormTextFieldProps,
  'hasError' | 'prefixIcon' | 'hint' | 'onChanged' | 'keyboardType' | 'aria-label'
> & {
  value: string;
}) {
  return (
    <FormTextField
      {...attributes}
      value={value}
      autocorrect
      hasError={hasError}
      prefixIcon={prefixIcon}
      hint={hint}
      onChanged={onChanged}
    />
  );
}
