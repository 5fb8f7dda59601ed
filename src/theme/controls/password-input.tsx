/*
 * Draws a text field for a password with an eye button that shows or hides what is typed. The text
 * passes straight between the caller and the inner field; the only state kept here is whether it
 * can be read. Focusing the field selects its content, so typing then replaces the old entry as a
 * whole.
 */
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { useTexts } from '#l10n/s';
import { passwordRulesForPhones } from '#state/validators';
import { VantorelIcon } from '../basics/icon';
import { colors } from '../colors';
import { FormTextField, type TextInputAction } from './form-text-field';

export interface PasswordInputProps {
  ref?: Ref<HTMLInputElement>;
  value?: string;
  initialValue?: string;
  onChanged?: (text: string) => void;
  onFieldSubmitted?: (text: string) => void;
  /**
   * Switches both the autofill hint and the password rules; an existing password gets no rules.
   */
  isNewPassword?: boolean;
  textInputAction?: TextInputAction;
  label: string;
  enabled?: boolean;
  autofocus?: boolean;
  /**
   * Decides the icon's colour, which `error` alone leaves as it is.
   */
  hasError?: boolean;
  error?: string;
  fillColor?: string;
}

export function PasswordInput({
  ref,
  value,
  initialValue,
  onChanged,
  onFieldSubmitted,
  isNewPassword = false,
  textInputAction = 'done',
  label,
  enabled = true,
  autofocus = false,
  hasError = false,
  error,
  fillColor = colors.grey500,
}: PasswordInputProps) {
  const s = useTexts();
  const [visible, setVisible] = useState(false);
  // Selecting on focus needs the element even when the caller passes no `ref`, so the field gets
  // this one and the caller's is linked to it.
  const input = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => input.current!, []);
  // An error outranks the disabled state: a disabled field with an error still has a warning icon.
  const iconColor = hasError ? colors.warning : enabled ? colors.iconPrimary : colors.grey900;
  return (
    <FormTextField
      ref={input}
      value={value}
      initialValue={initialValue}
      onChanged={onChanged}
      onFieldSubmitted={onFieldSubmitted}
      enabled={enabled}
      autofocus={autofocus}
      hasError={hasError}
      fillColor={fillColor}
      label={label}
      hint={label}
      obscureText={!visible}
      textInputAction={textInputAction}
      error={error}
      autofillHints={[isNewPassword ? 'newPassword' : 'password']}
      passwordRules={isNewPassword ? passwordRulesForPhones : undefined}
      semanticsIdentifier="password"
      suffixIcon={<VantorelIcon icon={visible ? 'closedEyes' : 'eyes'} color={iconColor} />}
      suffixLabel={s.showPassword}
      suffixPressed={visible}
      onSuffixTap={() => setVisible(!visible)}
      onFocusChanged={(focused) => focused && input.current?.select()}
    />
  );
}
