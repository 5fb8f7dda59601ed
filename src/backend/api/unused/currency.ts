/*
 * Describes a currency list in which each entry pairs a text id with a number, so a rate can have
 * a fractional part.
 */
import { model, type ValueOf } from '#values/model';
import { list, number, text } from '#values/type';

export const DozCurrency = model('DozCurrency', {
  id: text,
  rate: number,
});
export interface DozCurrency extends ValueOf<typeof DozCurrency> {}

export const CurrencyResponse = model('CurrencyResponse', {
  currencies: list(DozCurrency),
});
export interface CurrencyResponse extends ValueOf<typeof CurrencyResponse> {}
