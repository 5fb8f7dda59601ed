/** The languages of the app, in the order in which they are offered. */
export const languages = ['en', 'de', 'es', 'fr', 'it', 'zh'] as const;

export type Language = (typeof languages)[number];

const preferred = (): readonly string[] => globalThis.navigator?.languages ?? [];

/** The first of the device's preferred languages that the app speaks, whatever its country; else English. */
export function deviceLanguage(wanted = preferred()): Language {
  for (const locale of wanted) {
    const code = locale.split(/[-_]/)[0]!.toLowerCase();
    const language = languages.find((known) => known === code);
    if (language) return language;
  }
  return 'en';
}

/** Language and region as the device names them, for example fr_FR. */
export function localeName(wanted = preferred()): string {
  return (wanted[0] ?? 'en').replaceAll('-', '_');
}

let spoken: Language | undefined;
const followers = new Set<(language: Language) => void>();

/** The language that the app speaks: the device's, as soon as its texts are there. All else follows them. */
export const spokenLanguage = (): Language => spoken ?? deviceLanguage();

export function speak(language: Language) {
  spoken = language;
  for (const follow of followers) follow(language);
}

export function onSpokenLanguage(follow: (language: Language) => void): () => void {
  followers.add(follow);
  return () => followers.delete(follow);
}

export function onLanguageChange(listener: () => void): () => void {
  globalThis.window?.addEventListener('languagechange', listener);
  return () => globalThis.window?.removeEventListener('languagechange', listener);
}
