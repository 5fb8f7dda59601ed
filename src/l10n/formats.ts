import { spokenLanguage } from '#platform/languages';

/** Gives the format of the device's language for some options. Browsers take long to make one, so each is kept. */
export function formatsOf<Options, Format>(make: (language: string, options: Options) => Format) {
  const known = new Map<string, Format>();
  return (options: Options): Format => {
    const language = spokenLanguage();
    const key = language + JSON.stringify(options);
    const format = known.get(key) ?? make(language, options);
    known.set(key, format);
    return format;
  };
}
