import { findProgram, installPackages } from './programs.js';

/** Whether this machine has the engine of an iPhone's browser, and a screen for it that nobody sees. */
export const hasWebKit = () => ['WebKitWebDriver', 'Xvfb'].every((name) => findProgram(name));

/** Without it the tests in WebKit are skipped, so a machine that can't have it goes on. */
export function tryToInstallWebKit() {
  if (hasWebKit()) return;
  try {
    installPackages(['webkit2gtk-driver', 'xvfb'], '--no-install-recommends');
  } catch (error) {
    console.log(`No tests in WebKit: ${error.message}`);
  }
}
