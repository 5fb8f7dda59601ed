/*
 * Checks that each tested error code yields the right English sentence, with its amounts filled
 * in.
 */
import { expect, test } from 'vitest';
import { ApiErrors } from '#backend/api-errors';
import { readTexts } from '#l10n/s';
import english from '#l10n/texts/en.json';
import { bidErrorMessage } from './bid-error';

test('a refused bid is explained by its code', () => {
  const s = readTexts(english);
  const text = (code: string, params = {}) => bidErrorMessage(new ApiErrors(code, params), s);
  expect(text('bid.amount.interstep', { previous: 150, next: '160' })).toMatch(/either 150 or 160$/);
  // Without params both amounts fall back to '0', so the sentence still comes out whole.
  expect(text('autobid.amount.interstep')).toMatch(/either 0 or 0$/);
  expect(text('lot.closed')).toBe(s.onlineErrorClosedLot);
  expect(text('unheard.of')).toBe(s.queryErrorUnknown);
});
