/*
 * Loads the catalogue of the preferred language, turns it into `S` and passes it on. `loadTexts`
 * stores the result in `spoken` and then calls `speak`, whose listeners include `sProvider`, and
 * that gives the texts to `useTexts`. It must have finished once before `sProvider` is first read,
 * which otherwise throws. Later changes of the device's language run through `changeLanguage`.
 */
import {
  deviceLanguage,
  type Language,
  onLanguageChange,
  onSpokenLanguage,
  speak,
} from '#platform/languages';
import { Logger } from '#platform/log';
import { onDemand } from '#platform/on-demand';
import { provider } from '#state/provider';
import { useWatch } from '#state/react';
import { addresses } from './addresses';
import { messages } from './messages';
import type english from './texts/en.json';

const logger = new Logger('texts');

type Key = keyof typeof english;
/**
 * Without `one`, a count of 1 takes `other`.
 */
type Plural = { zero: string; one?: string; other: string };
type Texts = { [K in Key]: (typeof english)[K] extends string ? string : Plural };
type Messages = typeof messages;

/** Every text that the app shows, in the user's language. */
export type S = { readonly [K in Exclude<Key, keyof Messages>]: string } & {
  readonly [K in keyof Messages]: (...values: Parameters<Messages[K]>) => string;
};

const catalogues: Record<Language, () => Promise<{ default: Texts }>> = {
  en: onDemand(() => import('./texts/en.json')),
  de: onDemand(() => import('./texts/de.json')),
  es: onDemand(() => import('./texts/es.json')),
  fr: onDemand(() => import('./texts/fr.json')),
  it: onDemand(() => import('./texts/it.json')),
  zh: onDemand(() => import('./texts/zh.json')),
};

function insert(text: string, values: Record<string, string | number>): string {
  // A text may put "+" before a phone number that already has one.
  return text.replace(/(\+?)\{(\w+)\}/g, (whole, plus: string, name: string) => {
    const value = values[name];
    // An unknown name stays in the text with its braces.
    if (value === undefined) return whole;
    // "+{phoneNumber}" gives "+49" for both "+49" and "49".
    return plus && String(value).startsWith('+') ? String(value) : `${plus}${value}`;
  });
}

function choose(forms: Plural, count: unknown): string {
  // A string such as "3" would otherwise slip through to `other` unnoticed.
  if (typeof count !== 'number' || Number.isNaN(count)) throw new TypeError('A plural needs a number');
  if (count === 0) return forms.zero;
  return count === 1 && forms.one !== undefined ? forms.one : forms.other;
}

export function readTexts(texts: Texts): S {
  const s: Record<string, unknown> = {};
  for (const [key, text] of Object.entries(texts)) {
    const message = messages[key as keyof Messages] as
      | ((...values: unknown[]) => Record<string, string | number>)
      | undefined;
    if (message) {
      // Arguments come after the addresses, so they win where names coincide. Texts without
      // arguments are filled just once, below.
      s[key] = (...values: unknown[]) =>
        insert(typeof text === 'string' ? text : choose(text, values[0]), {
          ...addresses,
          ...message(...values),
        });
    } else if (typeof text === 'string') s[key] = insert(text, addresses);
  }
  return s as S;
}

let spoken: { language: Language; s: S } | undefined;
let wanted: Language | undefined;

/** Loads the texts of the language that the device prefers and shows them at once. */
export async function loadTexts(preferred?: readonly string[]) {
  const language = deviceLanguage(preferred);
  // Set before the early return, so that going back to the spoken language also discards a load
  // still under way.
  wanted = language;
  if (spoken?.language === language) return;
  const { default: texts } = await catalogues[language]();
  // Another call may have changed the wish during the wait; only the latest may go on.
  if (wanted !== language) return;
  const s = readTexts(texts);
  // Must precede `speak`, because the listener in `sProvider` reads `spoken`.
  spoken = { language, s };
  // There is no document outside a browser.
  if (globalThis.document) document.documentElement.lang = language;
  speak(language);
}

const pause = 5000;

/** Until the texts of a new language are there, everything stays in the old one. */
async function changeLanguage() {
  try {
    await loadTexts();
  } catch (error) {
    logger.warning('The texts of the new language did not load', error);
    // The next attempt asks the device again, so it loads whatever is preferred by then.
    setTimeout(changeLanguage, pause);
  }
}

/** The texts, also outside of React; they follow the device's language. */
export const sProvider = provider<S>(
  (ref) => {
    ref.onDispose(onSpokenLanguage(() => ref.set(spoken!.s)));
    ref.onDispose(onLanguageChange(changeLanguage));
    if (!spoken) throw new Error('The texts are not loaded yet');
    return spoken.s;
  },
  { keepAlive: true, same: Object.is },
);

/** The texts, for an element on screen. */
export const useTexts = (): S => useWatch(sProvider);
