import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome'];

/** The Chromium that tests use: the setting CHROMIUM_PATH, or the first one on PATH. */
export function findChromium() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  for (const name of names) {
    for (const folder of (process.env.PATH ?? '').split(delimiter)) {
      const file = join(folder, name);
      try {
        accessSync(file, constants.X_OK);
        return file;
      } catch {}
    }
  }
  return undefined;
}

export function ensureChromium() {
  if (findChromium()) return;
  if (spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium for the tests…');
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    const sudo = process.getuid?.() === 0 ? [] : ['sudo'];
    for (const args of [['update'], ['install', '-y', 'chromium', 'fonts-noto-cjk']]) {
      const [command, ...rest] = [...sudo, 'apt-get', '-qq', ...args];
      execFileSync(command, rest, { env, stdio: ['ignore', 'ignore', 'inherit'] });
    }
  }
  if (!findChromium()) {
    throw new Error('The tests need a Chromium: install one, or name it in CHROMIUM_PATH.');
  }
}
