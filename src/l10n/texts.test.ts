/*
 * Holds each language's two JSON files of texts against the English pair: the same keys in the
 * same order, no key in both files, no place that English lacks, and few texts equal to the
 * English ones. The shown texts then go through readTexts, and what comes out must hold no brace
 * and no undefined.
 */
import { expect, it } from 'vitest';
import { languages } from '#platform/languages';
import { equals } from '#values/equality';
import { readTexts } from './s';

type Texts = Record<string, string | Record<string, string>>;

const shown = import.meta.glob<Texts>('./texts/*.json', { eager: true, import: 'default' });
const unshown = import.meta.glob<Texts>('./unshown/*.json', { eager: true, import: 'default' });

/**
 * A text can be an object of several forms, so it is serialised first and the places of all its
 * forms land in one set. The braces of the JSON itself don't match, since only word characters may
 * stand between them.
 */
const placeholders = (text: string | Record<string, string>) =>
  new Set(JSON.stringify(text).match(/\{\w+\}/g) ?? []);

for (const language of languages) {
  it(`has every text once, in order and with places that are filled: ${language}`, () => {
    const texts = shown[`./texts/${language}.json`]!;
    const others = unshown[`./unshown/${language}.json`]!;
    const all = { ...texts, ...others };
    const english = { ...shown['./texts/en.json'], ...unshown['./unshown/en.json'] };
    expect(Object.keys(all)).toEqual(Object.keys(english));
    // A key in both files becomes one in the merge: 5 and 3 keys with one in common give 7, not 8.
    expect(Object.keys(all).length).toBe(Object.keys(texts).length + Object.keys(others).length);
    for (const file of [texts, others]) expect(Object.keys(file)).toEqual(Object.keys(file).sort());
    for (const [key, text] of Object.entries(all)) {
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
    const asInEnglish = Object.keys(all).filter((key) => equals(all[key], english[key]));
    if (language !== 'en') expect(asInEnglish.length).toBeLessThan(50);
    const s = readTexts(texts as never);
    expect(Object.keys(s)).toEqual(Object.keys(texts));
    for (const [key, text] of Object.entries<string | ((...values: never[]) => string)>(s)) {
      // A text that takes values is a function here, and is called with three numbers.
      const read = typeof text === 'string' ? text : text(...([7, 8, 9] as never[]));
      expect(read, key).not.toMatch(/[{}]|undefined/);
    }
  });
}
