/** The colours of the current brand and brightness, as style sheets know them. */
export const colors = {
  brand: 'var(--color-brand)',
  accent: 'var(--color-accent)',
  grey900: 'var(--color-grey900)',
  grey800: 'var(--color-grey800)',
  grey700: 'var(--color-grey700)',
  grey600: 'var(--color-grey600)',
  grey500: 'var(--color-grey500)',
  grey200: 'var(--color-grey200)',
  error: 'var(--color-error)',
  errorLight: 'var(--color-error-light)',
  success: 'var(--color-success)',
  successLight: 'var(--color-success-light)',
  warning: 'var(--color-warning)',
  warningLight: 'var(--color-warning-light)',
  transparent: 'var(--color-transparent)',
  textPrimary: 'var(--color-text-primary)',
  iconPrimary: 'var(--color-icon-primary)',
  textSecondary: 'var(--color-text-secondary)',
  textError: 'var(--color-text-error)',
  highlight: 'var(--color-highlight)',
} as const;

/**
 * Follows the object, so a colour added there is in the type too. Through `as const` each member
 * is its literal text, such as 'var(--color-brand)'. That is a reference which the browser
 * resolves, so it works in styles but cannot be calculated with here.
 */
export type VantorelColorsThemeData = typeof colors;
