import { execFileSync } from 'node:child_process';

/**
 * The time of the commit, in minutes: higher than any before it, on every branch and in every clone, as the stores
 * want it. Who needs another for the same commit gives it. Absent where there is neither.
 */
export function buildNumber() {
  if (process.env.APP_BUILD_NUMBER) return process.env.APP_BUILD_NUMBER;
  try {
    const commit = execFileSync('git', ['rev-list', '--max-count=1', '--timestamp', 'HEAD'], {
      cwd: import.meta.dirname,
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    return String(Math.floor(Number.parseInt(commit.toString(), 10) / 60));
  } catch {
    return undefined;
  }
}
