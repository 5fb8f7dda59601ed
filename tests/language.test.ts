/*
 * Opens a lot in Swiss German and then switches the device to Italian while a sheet is open. The
 * responses show which language files were fetched, and the sheet, the page under it and the
 * `lang` of the document must follow without a reload.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('the app loads one language and follows the device to another without a reload', async () => {
  const loaded: { language: string; size: number }[] = [];
  const { page } = await openApp({
    path: '/sales/lot/201002',
    locale: 'de-CH',
    // Listening has to begin before the page loads, or the first file would be missed.
    before: async (page) => {
      page.on('response', async (response) => {
        // Takes the code from names such as `/de-a1b2.js`.
        const language = /\/(en|de|es|fr|it|zh)-[\w-]+\.js$/.exec(response.url())?.[1];
        // The size as transferred, so compression counts.
        if (language) loaded.push({ language, size: (await response.request().sizes()).responseBodySize });
      });
    },
  });
  await page.getByRole('button', { name: 'Verstanden' }).click();
  await page.getByRole('button', { name: 'Aufgeld' }).click();
  const sheet = page.getByRole('dialog');
  await sheet.getByRole('heading', { name: 'Auktionsbedingungen' }).waitFor();
  // Exactly one entry: neither a fallback language nor a second load.
  expect(loaded).toEqual([{ language: 'de', size: expect.any(Number) }]);
  expect(loaded[0]!.size).toBeLessThan(25_000);

  await page.evaluate(() => {
    Object.defineProperty(navigator, 'languages', { value: ['it'] });
    window.dispatchEvent(new Event('languagechange'));
  });
  await sheet.getByRole('heading', { name: 'Condizioni di asta' }).waitFor();
  await page.getByText("Lotti dell'asta").waitFor();
  expect(await page.evaluate(() => document.documentElement.lang)).toBe('it');
});
