/*
 * Resizes the browser across the tablet limit and checks that the hook and the style sheet's token
 * switch at the same width: 750 px is still mobile, 751 px is tablet.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { renderHook } from 'vitest-browser-react';
import { useAdaptative } from './adaptative';
import './theme';

test('tablets begin above 750 px, and their tokens with them', async () => {
  await page.viewport(750, 900);
  const { result } = await renderHook(() => useAdaptative());
  const token = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name);
  expect([result.current.size, token('--font-size-title-edito')]).toEqual(['mobile', '22px']);
  await page.viewport(751, 900);
  // Polled, as the hook's value may follow the resize a moment later.
  await expect.poll(() => result.current.size).toBe('tablet');
  expect(token('--font-size-title-edito')).toBe('28px');
  await page.viewport(390, 844);
});
