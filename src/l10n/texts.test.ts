import { expect, it } from 'vitest';
import { languages } from '#platform/languages';
import { equals } from '#values/equality';
import { messages } from './messages';
import { readTexts } from './s';

const files = import.meta.glob<Record<string, string | Record<string, string>>>('./texts/*.json', {
  eager: true,
  import: 'default',
});
const english = files['./texts/en.json']!;

const placeholders = (text: string | Record<string, string>) =>
  new Set(JSON.stringify(text).match(/\{\w+\}/g) ?? []);

for (const language of languages) {
  it(`has every text once, in order and with places that are filled: ${language}`, () => {
    const texts = files[`./texts/${language}.json`]!;
    expect(Object.keys(texts)).toEqual(Object.keys(english));
    expect(Object.keys(texts)).toEqual(Object.keys(texts).sort());
    for (const [key, text] of Object.entries(texts)) {
      expect(typeof text, key).toBe(typeof english[key]);
      const known = placeholders(english[key]!);
      // German has a mailbox of its own for this, Spanish names the site.
      known.add('{contactEmail}').add('{mainSiteName}');
      expect(
        [...placeholders(text)].filter((one) => !known.has(one)),
        key,
      ).toEqual([]);
    }
    // Names, addresses and a few words are the same everywhere; more would be a language left untranslated.
    const asInEnglish = Object.keys(texts).filter((key) => equals(texts[key], english[key]));
    if (language !== 'en') expect(asInEnglish.length).toBeLessThan(50);
    const s = readTexts(texts as never) as unknown as Record<string, (...values: unknown[]) => string>;
    for (const key of Object.keys(messages)) {
      expect(s[key]!(7, 8, 9), key).not.toMatch(/[{}]|undefined/);
    }
  });
}
