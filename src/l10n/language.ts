export const languages = ['en', 'de', 'es', 'fr', 'it', 'zh'] as const;
export type Language = (typeof languages)[number];

/** The first language the user prefers that the app speaks; country and script play no part. */
export function chooseLanguage(preferred: readonly string[]): Language {
  for (const tag of preferred) {
    const wanted = tag.split(/[-_]/, 1)[0]!.toLowerCase();
    const language = languages.find((one) => one === wanted);
    if (language) return language;
  }
  return 'en';
}
