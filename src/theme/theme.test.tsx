import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { renderHook } from 'vitest-browser-react';
import { Adaptative } from './adaptative';
import { VantorelTheme } from './theme';

test('tablets begin above 750 px, and their tokens with them', async () => {
  await page.viewport(750, 900);
  const { result } = await renderHook(() => ({ theme: VantorelTheme.of(), screen: Adaptative.of() }));
  expect(result.current.screen.size).toBe('mobile');
  expect(result.current.theme.fontSizes.titleEdito).toBe(22);
  await page.viewport(751, 900);
  await expect.poll(() => result.current.screen.size).toBe('tablet');
  const { theme } = result.current;
  expect([theme.spaces.space900, theme.sizes.size700, theme.edgeInsets.horizontal]).toEqual([52, 60, 24]);
  await page.viewport(390, 844);
});
