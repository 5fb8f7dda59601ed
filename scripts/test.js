/*
 * Runs the project's checks one after another and stops at the first that fails.
 */
import { spawnSync } from 'node:child_process';
import { ensureChromium } from './chromium.js';
import { ensurePackages } from './packages.js';
import { tryToInstallWebKit } from './webkit.js';

ensurePackages();
ensureChromium();
if (process.env.CI) tryToInstallWebKit();

const run = (title, ...args) => {
  console.log(`\n— ${title}`);
  const { status } = spawnSync(process.execPath, args, { stdio: 'inherit' });
  // A child ended by a signal has a `null` status, which becomes 1.
  if (status !== 0) process.exit(status ?? 1);
};

/**
 * With arguments, only the tests run, and Vitest gets the arguments as they are.
 */
const rest = process.argv.slice(2);
if (rest.length === 0) {
  run('types', 'node_modules/typescript/bin/tsc');
  run('lint and format', 'node_modules/@biomejs/biome/bin/biome', 'check', '--error-on-warnings', '.');
  run('import direction', 'scripts/rooms.js');
}
run('tests', 'node_modules/vitest/vitest.mjs', 'run', ...rest);
