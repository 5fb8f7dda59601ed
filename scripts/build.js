/*
 * Installs missing packages before importing vite, which a static import would load too early.
 */
import { ensurePackages } from './packages.js';
import { checkedSettings, gapsIn, tellGaps } from './settings.js';

ensurePackages();
const settings = await checkedSettings();
const { build } = await import('vite');
await build();
tellGaps(gapsIn(settings));
