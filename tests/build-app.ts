import { build } from 'vite';
import { builtApp } from './serve-app';

/** Builds the app once for all journeys. */
export default async function buildApp() {
  await build({ mode: 'development', logLevel: 'warn', build: { outDir: builtApp, emptyOutDir: true } });
}
