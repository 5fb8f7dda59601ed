import { build } from 'vite';

/** Builds the app once for all journeys. */
export default async function buildApp() {
  await build({ mode: 'development', logLevel: 'warn', build: { outDir: '.cache/app', emptyOutDir: true } });
}
