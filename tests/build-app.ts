import { build } from 'vite';

export const builtApp = '.cache/app';

/** Builds the app once for all journeys, with the settings of the stand-in house. */
export default async function buildApp() {
  await build({ mode: 'development', logLevel: 'warn', build: { outDir: builtApp, emptyOutDir: true } });
}
