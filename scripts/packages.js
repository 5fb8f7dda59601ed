import { execSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(import.meta.dirname, '..');

/** Installs the packages of the lock file unless they are there, whoever installed them. */
export function ensurePackages(folder = root) {
  if (areInstalled(folder)) return;
  console.log('Installing packages…');
  // Build servers say that they are in production, where npm leaves out what builds.
  execSync('npm ci --include=dev --no-audit --no-fund --loglevel=error', {
    cwd: folder,
    stdio: ['ignore', 'ignore', 'inherit'],
  });
}

/** Compares the lock file with the one in which npm notes what it has installed. */
function areInstalled(folder) {
  const packagesOf = (file) => JSON.parse(readFileSync(join(folder, file), 'utf8')).packages;
  const notes = 'node_modules/.package-lock.json';
  if (!existsSync(join(folder, notes))) return false;
  const installed = packagesOf(notes);
  // Optional ones can be meant for other machines.
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version,
  );
}
