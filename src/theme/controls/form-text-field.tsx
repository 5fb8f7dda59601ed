/*
 * Draws a single-line text field with label, icons, frame and message around a native input. The
 * text and its formatting are left to useTypedText, whose result is spread on the input; focus,
 * the Enter key and taps outside are handled here. The focus state decides whether the document is
 * listened to for taps. Looks that the owner sets reach the style sheet as custom properties.
 */
import {
  type CSSProperties,
  type InputHTMLAttributes,
  type KeyboardEvent,
  type ReactNode,
  type Ref,
  useEffect,
  useId,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { classNames } from '../class-names';
import look from './form-text-field.module.css';
import { atMost, type TextInputFormatter, useTypedText } from './typed-text';

export type KeyboardType =
  'text' | 'emailAddress' | 'number' | 'decimal' | 'phone' | 'datetime' | 'url' | 'search';
export type TextInputAction = 'next' | 'done' | 'search' | 'go' | 'send';
/**
 * Chooses the on-screen keyboard only. The input stays of type text or password, so keeping other
 * signs out is up to `inputFormatters`. 'text' has no entry and leaves the choice to the browser.
 */
const inputModes: Partial<Record<KeyboardType, InputHTMLAttributes<HTMLInputElement>['inputMode']>> = {
  emailAddress: 'email',
  number: 'numeric',
  decimal: 'decimal',
  phone: 'tel',
  datetime: 'numeric',
  url: 'url',
  search: 'search',
};

/**
 * Translates hints into values of the HTML `autocomplete` attribute. A hint that is not listed is
 * passed on unchanged, several are joined by spaces, and without hints autofill is 'off'.
 */
const autofillNames: Record<string, string> = {
  password: 'current-password',
  newPassword: 'new-password',
  oneTimeCode: 'one-time-code',
  birthday: 'bday',
  creditCardSecurityCode: 'cc-csc',
  familyName: 'family-name',
  givenName: 'given-name',
  telephoneNumber: 'tel',
  fullStreetAddress: 'street-address',
  postalAddress: 'address-line1',
  postalAddressExtended: 'address-line2',
  postalCode: 'postal-code',
  addressCity: 'address-level2',
  addressState: 'address-level1',
  transactionAmount: 'transaction-amount',
};

export interface FormTextFieldProps {
  /** The native input: to focus it, select its text or read it. */
  ref?: Ref<HTMLInputElement>;
  /** Text that the owner drives. Without it the field keeps its own, from `initialValue`. */
  value?: string;
  initialValue?: string;
  enabled?: boolean;
  obscureText?: boolean;
  autocorrect?: boolean;
  keyboardType?: KeyboardType;
  prefixIcon?: ReactNode;
  suffixIcon?: ReactNode;
  /**
   * Without it the suffix is decoration: its button is hidden from screen readers and left out of
   * the Tab order.
   */
  onSuffixTap?: () => void;
  /** What the trailing button is to a screen reader. */
  suffixLabel?: string;
  suffixPressed?: boolean;
  textCapitalization?: 'none' | 'words' | 'sentences' | 'characters';
  /**
   * Sets the label of the Enter key and what it does: 'next' moves the focus on, any other action
   * takes it away, and without one the focus stays.
   */
  textInputAction?: TextInputAction;
  inputFormatters?: readonly TextInputFormatter[];
  autofocus?: boolean;
  /**
   * Marks the field as wrong without a message. `error` marks it too, and an empty `error` does so
   * without a text to read out.
   */
  hasError?: boolean;
  transparentBackground?: boolean;
  /** What is wrong with the text, as the form's state has it; shown below. */
  error?: string;
  contentPadding?: string;
  borderSide?: string;
  fillColor?: string;
  label?: string;
  /**
   * Shown as the placeholder. It also names the field for screen readers when there is neither a
   * label nor an `aria-label`.
   */
  hint?: string;
  autofillHints?: readonly string[];
  /** What a password that the phone suggests must keep to, in Apple's notation. */
  passwordRules?: string;
  /**
   * Called on Enter, after the focus has moved.
   */
  onFieldSubmitted?: (text: string) => void;
  onChanged?: (text: string) => void;
  maxLength?: number;
  onFocusChanged?: (focused: boolean) => void;
  rounded?: boolean;
  keepFocusOnTapOutside?: boolean;
  /**
   * Becomes the `name` of the native input; an empty one is left out.
   */
  semanticsIdentifier?: string;
  'aria-label'?: string;
}

/** The next field that a keyboard's "next" key leads to. */
function focusNext(input: HTMLInputElement) {
  // The nearest of these around the input sets the limit, so "next" does not leave a form for
  // fields elsewhere on the page.
  const scope = input.closest('form, [role="dialog"], main') ?? document.body;
  // In document order. Disabled fields and buttons are not matched: from the first of three fields
  // with the second disabled, the focus goes to the third.
  const fields = [...scope.querySelectorAll<HTMLElement>('input:enabled, textarea:enabled, select:enabled')];
  // Undefined behind the last field; the focus is then given up, which also closes the on-screen
  // keyboard.
  const next = fields[fields.indexOf(input) + 1];
  if (next) next.focus();
  else input.blur();
}

export function FormTextField({
  ref,
  value,
  initialValue,
  enabled = true,
  obscureText = false,
  autocorrect = false,
  keyboardType = 'text',
  prefixIcon,
  suffixIcon,
  onSuffixTap,
  suffixLabel,
  suffixPressed,
  textCapitalization = 'none',
  textInputAction,
  inputFormatters = [],
  autofocus = false,
  hasError = false,
  transparentBackground = false,
  error,
  contentPadding,
  borderSide,
  fillColor,
  label,
  hint,
  autofillHints,
  passwordRules,
  onFieldSubmitted,
  onChanged,
  maxLength,
  onFocusChanged,
  rounded = false,
  keepFocusOnTapOutside = false,
  semanticsIdentifier,
  'aria-label': ariaLabel,
}: FormTextFieldProps) {
  const input = useRef<HTMLInputElement>(null);
  // Made once, which is enough because the same input stays mounted as long as the component.
  useImperativeHandle(ref, () => input.current!, []);
  const id = useId();
  const [focused, setFocused] = useState(false);
  // The length limit joins the owner's formatters at the end of the list, so there is no second
  // way of limiting the text.
  const formatters = maxLength === undefined ? inputFormatters : [...inputFormatters, atMost(maxLength)];
  // Spread on the input before the handlers for keys, focus and blur, so those set here win over
  // any of the same name.
  const typed = useTypedText({ input, value, initialValue, formatters, onChanged });

  useEffect(() => {
    // Only a focused field listens, so a form with many fields has at most one listener at work.
    if (!focused || keepFocusOnTapOutside) return;
    let timer: ReturnType<typeof setTimeout>;
    const release = (event: PointerEvent) => {
      // The input's parent is the box with its icons and label. A tap there, as on the suffix
      // button, keeps the focus; the message below lies outside it.
      if (input.current!.parentElement!.contains(event.target as Node)) return;
      // The tap itself comes first: a closing keyboard would move its target away.
      timer = setTimeout(() => input.current?.blur(), 100);
    };
    document.addEventListener('pointerup', release);
    return () => {
      // If the focus goes another way within the 100 ms, a late blur must not hit a field that has
      // been focused again.
      clearTimeout(timer);
      document.removeEventListener('pointerup', release);
    };
  }, [focused, keepFocusOnTapOutside]);

  const submit = (event: KeyboardEvent<HTMLInputElement>) => {
    // While an input method is composing, Enter confirms its suggestion and does not submit.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    if (textInputAction === 'next') {
      // Enter would otherwise also submit the surrounding form. The other actions leave that
      // default alone.
      event.preventDefault();
      focusNext(event.currentTarget);
    } else if (textInputAction) event.currentTarget.blur();
    onFieldSubmitted?.(event.currentTarget.value);
  };

  // The own state drives the listener above; the owner is told of the same change.
  const focus = (next: boolean) => {
    setFocused(next);
    onFocusChanged?.(next);
  };

  const style = {
    '--field-fill': fillColor,
    '--field-border': borderSide,
    '--field-insets': contentPadding,
  } as CSSProperties;
  return (
    <div className={look.field}>
      <div
        className={classNames(
          look.box,
          rounded && look.rounded,
          transparentBackground && look.transparent,
          hasError && look.wrong,
          error !== undefined && look.invalid,
          !enabled && look.disabled,
          label && look.labelled,
          !!prefixIcon && look.start,
          !!suffixIcon && look.end,
        )}
        style={style}
        onPointerUp={(event) => {
          // Only a tap on the bare box counts, such as its padding; the input, label and buttons
          // in it react by themselves.
          if (event.target === event.currentTarget) input.current!.focus();
        }}
      >
        {prefixIcon && <span className={look.side}>{prefixIcon}</span>}
        <input
          ref={input}
          id={id}
          className={look.input}
          type={obscureText ? 'password' : 'text'}
          name={semanticsIdentifier || undefined}
          disabled={!enabled}
          placeholder={hint || ' '}
          inputMode={inputModes[keyboardType]}
          enterKeyHint={textInputAction}
          autoCapitalize={textCapitalization}
          autoCorrect={autocorrect ? 'on' : 'off'}
          spellCheck={autocorrect && !obscureText}
          autoComplete={autofillHints?.map((name) => autofillNames[name] ?? name).join(' ') ?? 'off'}
          {...{ passwordrules: passwordRules }}
          // biome-ignore lint/a11y/noAutofocus: the owner of a form decides
          autoFocus={autofocus}
          aria-label={ariaLabel ?? (label ? undefined : hint)}
          aria-invalid={hasError || error !== undefined}
          aria-describedby={error ? `${id}-error` : undefined}
          {...typed}
          onKeyDown={submit}
          onFocus={() => focus(true)}
          onBlur={() => focus(false)}
        />
        {suffixIcon && (
          <button
            type="button"
            className={look.side}
            disabled={!enabled}
            aria-label={suffixLabel}
            aria-pressed={suffixPressed}
            aria-hidden={onSuffixTap ? undefined : true}
            tabIndex={onSuffixTap ? undefined : -1}
            // The keyboard stays open, and the cursor where it was.
            onMouseDown={(event) => event.preventDefault()}
            onClick={onSuffixTap}
          >
            {suffixIcon}
          </button>
        )}
        {label && (
          <label htmlFor={id} className={look.label}>
            {label}
          </label>
        )}
        <fieldset aria-hidden className={look.frame}>
          <legend className={look.gap}>{label && <span>{label}</span>}</legend>
        </fieldset>
      </div>
      <span id={`${id}-error`} role="status" className={error && look.error}>
        {error}
      </span>
    </div>
  );
}
