// Each room may import only from rooms above it in this list; features and flows never from one another.
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

const rooms = [
  'platform',
  'values',
  'state',
  'configuration',
  'l10n',
  'navigation',
  'services',
  'theme',
  'backend',
  'domain',
  'stores',
  'lots',
  'flows',
  'features',
  'app',
];

const root = join(import.meta.dirname, '..');
const files = execFileSync('git', ['ls-files', '-co', '--exclude-standard', 'src'], {
  cwd: root,
  encoding: 'utf8',
})
  .split('\n')
  .filter((file) => /\.tsx?$/.test(file));

const faults = [];
for (const file of files) {
  const [, room, part] = file.split('/');
  if (!rooms.includes(room)) continue;
  const text = readFileSync(join(root, file), 'utf8');
  for (const [, target] of text.matchAll(/(?:from|import|import\()\s*'((?:#|\.\.?\/)[^']+)'/g)) {
    const path = target.startsWith('#') ? `src/${target.slice(1)}` : join(dirname(file), target);
    const [, otherRoom, otherPart] = path.split('/');
    const upwards = rooms.indexOf(otherRoom) > rooms.indexOf(room);
    const sideways = otherRoom === room && (room === 'features' || room === 'flows') && otherPart !== part;
    if (upwards || sideways) faults.push(`${file} may not import ${target}`);
  }
}
for (const fault of faults) console.error(fault);
console.log(`${files.length} files, ${faults.length} imports in the wrong direction`);
process.exit(faults.length ? 1 : 0);
