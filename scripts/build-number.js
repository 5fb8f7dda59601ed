import { execFileSync } from 'node:child_process';
import { join } from 'node:path';

/** Grows with every change. The web part and the phone's packages carry the same. */
export function buildNumber() {
  try {
    const counted = execFileSync('git', ['rev-list', '--count', 'HEAD'], {
      cwd: join(import.meta.dirname, '..'),
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    return counted.toString().trim();
  } catch {
    return '1';
  }
}
