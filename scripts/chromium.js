import { findProgram, installPackages } from './programs.js';

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome'];

/** The Chromium that tests use: the setting CHROMIUM_PATH, or the first one on PATH. */
export const findChromium = () => process.env.CHROMIUM_PATH || findProgram(...names);

export function ensureChromium() {
  if (findChromium()) return;
  installPackages(['chromium', 'fonts-noto-cjk']);
  if (!findChromium()) {
    throw new Error('The tests need a Chromium: install one, or name it in CHROMIUM_PATH.');
  }
}
