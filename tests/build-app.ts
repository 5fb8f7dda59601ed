import { execFileSync } from 'node:child_process';

export const builtApp = '.cache/app';

/** Builds the app as it is shipped, but with the settings of the stand-in house. */
export default function buildApp() {
  const vite = ['node_modules/vite/bin/vite.js', 'build', '--mode', 'development'];
  execFileSync(process.execPath, [...vite, '--outDir', builtApp, '--logLevel', 'warn'], {
    stdio: 'inherit',
  });
}
