import type { Plugin } from 'vite';

/** Runs before the app's own code has arrived, so it is written out here; the app decides for itself later. */
const script = (files: Record<string, string>) => `
      const files = ${JSON.stringify(files)};
      const wanted = navigator.languages.map((locale) => locale.split('-')[0]);
      const link = document.createElement('link');
      link.rel = 'modulepreload';
      link.href = files[wanted.find((language) => language in files) ?? 'en'];
      document.head.append(link);
    `;

/** Lets the page fetch the texts of the device's language along with the app's code, not after it. */
export function preloadTexts(): Plugin {
  return {
    name: 'preload-texts',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_, { bundle, path }) {
        if (path !== '/index.html') return [];
        const files: Record<string, string> = {};
        for (const chunk of Object.values(bundle ?? {})) {
          const module = chunk.type === 'chunk' && chunk.facadeModuleId;
          const language = module && /\/l10n\/texts\/(\w+)\.json$/.exec(module)?.[1];
          if (language) files[language] = `/${chunk.fileName}`;
        }
        return [{ tag: 'script', children: script(files), injectTo: 'head-prepend' }];
      },
    },
  };
}
