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

/** More than that a number can no longer hold exactly. */
const mostDigits = 15;

const digitsIn = (text: string) => text.replace(/\D/g, '');
const marksIn = (text: string) => text.replace(/[^.,]/g, '').length;

/** Groups of three digits, all behind the same mark. */
const isGrouped = (number: string) => /^[1-9]\d{0,2}([.,])\d{3}(\1\d{3})*$/.test(number);

/** In whatever language, a point or a comma that doesn't group begins cents. */
function split(text: string) {
  const number = text.replace(/[^\d.,]/g, '');
  const cents = isGrouped(number) ? undefined : /[.,]\d{0,2}(?=\d*$|\D+$)/.exec(number);
  return { digits: digitsIn(number.slice(0, cents?.index)), cents: cents?.[0] ?? '' };
}

/** While only digits come or go, the marks that group them are the field's own. */
function typed(text: string, previous: string) {
  const before = split(previous);
  const newMarks = marksIn(text) - marksIn(previous);
  if (!before.cents) return newMarks > 0 ? split(text) : { digits: digitsIn(text), cents: '' };
  // There is one decimal mark, and without it the cents would join the amount.
  if (newMarks > 0) return before;
  const isMarkGone = newMarks < 0 && text.startsWith(previous.slice(0, -before.cents.length));
  return isMarkGone ? { digits: before.digits, cents: '' } : split(text);
}

/** The amount that a field shows, which is whole: its cents don't count. */
export const digitsOfAmount = (text: string): string => split(text).digits;

/** For amount fields: groups what was typed, so that the amount on screen is the amount that is sent. */
export function thousandsSeparatorInputFormatter(text: string, previous: string, isPasted = false): string {
  const { digits, cents } = isPasted ? split(text) : typed(text, previous);
  if (Number(digits) >= 10 ** mostDigits) return previous;
  return digits || cents ? formatNumber(Number(digits)) + (isPasted ? '' : cents) : '';
}
