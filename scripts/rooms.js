// Each room may import only from rooms above it in this list, and so may the folders inside a room that has a list
// of its own; features never from one another.
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

const rooms = {
  platform: [],
  values: [],
  state: [],
  configuration: [],
  l10n: [],
  navigation: [],
  services: [],
  theme: ['basics', 'controls', 'motion', 'scrolling', 'pictures', 'pages', 'filters', 'layers'],
  backend: [],
  domain: [],
  stores: ['user', 'bidding', 'catalogue'],
  lots: [],
  gallery: [],
  flows: ['address', 'payment', 'registration', 'account', 'order'],
  features: [],
  app: [],
};
const order = Object.keys(rooms);

const root = join(import.meta.dirname, '..');
const files = execFileSync('git', ['ls-files', '-co', '--exclude-standard', 'src'], {
  cwd: root,
  encoding: 'utf8',
})
  .split('\n')
  .filter((file) => /\.tsx?$/.test(file));

/** Files beside the folders come before them all. */
const place = (room, part) => rooms[room].indexOf(part);

function isWrong([, room, part], [, otherRoom, otherPart], inTest) {
  if (room !== otherRoom) return order.indexOf(otherRoom) > order.indexOf(room);
  if (room === 'features') return part !== otherPart;
  return !inTest && place(room, otherPart) > place(room, part);
}

/** A test may put its subject among what lies over it. */
const isTest = (file) => /\.test\.tsx?$/.test(file);

const faults = [];
for (const file of files) {
  const from = file.split('/');
  if (!(from[1] in rooms)) continue;
  const text = readFileSync(join(root, file), 'utf8');
  for (const [, target] of text.matchAll(/(?:from|import|import\()\s*'((?:#|\.\.?\/)[^']+)'/g)) {
    const path = target.startsWith('#') ? `src/${target.slice(1)}` : join(dirname(file), target);
    if (path.startsWith('src/') && isWrong(from, path.split('/'), isTest(file)))
      faults.push(`${file} may not import ${target}`);
  }
}
for (const fault of faults) console.error(fault);
console.log(`${files.length} files, ${faults.length} imports in the wrong direction`);
process.exit(faults.length ? 1 : 0);
