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

const removedNonDigits = (text: string) => text.replace(/\D/g, '');

/** A point or a comma with up to two digits behind it begins cents, in whatever language. */
function split(text: string) {
  const cents = /[.,]\d{0,2}(?=\D*$)/.exec(text);
  const digits = removedNonDigits(text.slice(0, cents?.index));
  return { digits: digits.replace(/^0+(?=\d)/, ''), cents: cents?.[0] ?? '' };
}

/** The amount that a field shows, which is whole: its cents don't count. */
export const digitsOfAmount = (text: string): string => split(text).digits;

/**
 * For amount fields: groups what was typed. What a number can no longer hold exactly is refused, so that the
 * amount on screen is the amount that is sent.
 */
export function thousandsSeparatorInputFormatter(text: string, previous: string, isPasted = false): string {
  const typed = isPasted ? text : withoutGroups(text, previous);
  const before = split(previous);
  const { digits, cents } = split(typed);
  if (digits.length > mostDigits) return previous;
  if (isPasted) return (digits || cents) && formatNumber(Number(digits));
  // Without their mark they would make the amount a hundred times as large.
  if (before.cents && typed === before.digits + before.cents.slice(1))
    return previous.slice(0, -before.cents.length);
  // Behind the decimal mark of 1,500.00 one more digit begins no other group.
  const [mark = ''] = before.cents;
  const isFull = before.digits.length > 3 && mark === formatNumber(0.5)[1];
  if (isFull && !cents && typed.includes(mark)) return previous;
  return (digits || cents) && formatNumber(Number(digits)) + cents;
}

/** The marks that group the digits are the field's own: whoever types or deletes means none of them. */
function withoutGroups(text: string, previous: string): string {
  const most = Math.min(text.length, previous.length);
  let start = 0;
  while (start < most && text[start] === previous[start]) start++;
  let end = 0;
  while (end < most - start && text.at(-1 - end) === previous.at(-1 - end)) end++;
  const whole = previous.length - split(previous).cents.length;
  const shift = previous.length - text.length;
  const isOwn = (place: number) =>
    place < start ? place < whole : place >= text.length - end && place + shift < whole;
  return text.replace(/\D/g, (mark, place: number) => (isOwn(place) ? '' : mark));
}
