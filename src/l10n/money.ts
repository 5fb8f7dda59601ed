import { formatsOf } from './formats';

const numberFormat = formatsOf(
  (language, options: Intl.NumberFormatOptions) =>
    // Spanish and Italian leave four digits ungrouped unless told otherwise.
    new Intl.NumberFormat(language, { ...options, useGrouping: 'always' }),
);

/** A number with its thousands grouped. */
export const formatNumber = (value: number | bigint): string => numberFormat({}).format(value);

function currencyFormat(code: string, decimals: number) {
  const currency = /^[a-z]{3}$/i.test(code) ? code : 'XXX';
  return numberFormat({
    style: 'currency',
    currency,
    currencyDisplay: 'narrowSymbol',
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  });
}

/** Several currencies share "$" and "£"; all but the best known say which one is meant. */
export function getCurrencySymbol(given?: string): string {
  const currency = given || 'EUR';
  const code = currency.toUpperCase();
  const symbol = currencyFormat(code, 0)
    .formatToParts(0)
    .find((part) => part.type === 'currency')!.value;
  if (symbol === '¤') return currency;
  const isShared = (symbol === '$' && code !== 'USD') || (symbol === '£' && code !== 'GBP');
  return isShared ? `${symbol}(${code})` : symbol;
}

/** An amount with its currency, where the user's language puts it. */
export function formatMoney(amount: number, currency?: string, decimals = 0): string {
  const symbol = getCurrencySymbol(currency);
  return currencyFormat(currency || 'EUR', decimals)
    .formatToParts(amount)
    .map((part) => (part.type === 'currency' ? symbol : part.value))
    .join('')
    .trim();
}

/** Nothing when neither estimate is positive. */
export function estimatesToString(
  low: number | undefined,
  high: number | undefined,
  currency?: string,
): string | undefined {
  const estimates = [low, high].filter((estimate) => estimate !== undefined && estimate > 0);
  if (estimates.length === 0) return undefined;
  return `${estimates.map((estimate) => formatNumber(estimate!)).join(' - ')}${getCurrencySymbol(currency)}`;
}

const mostDigits = 15;

export const removedNonDigits = (text: string) => text.replace(/\D/g, '');

/**
 * For amount fields: groups what was typed. What a number can no longer hold exactly is refused, so that the
 * amount on screen is the amount that is sent.
 */
export function thousandsSeparatorInputFormatter(text: string, previous: string): string {
  const digits = removedNonDigits(text).replace(/^0+(?=\d)/, '');
  if (digits.length > mostDigits) return previous;
  return digits && formatNumber(Number(digits));
}
