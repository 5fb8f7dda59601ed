// Serves the production bundle once and asks it for its first page and script.
import { ensurePackages } from './packages.js';

ensurePackages();
const { preview } = await import('vite');
const server = await preview({ preview: { port: 0 } });
const address = server.resolvedUrls?.local[0];
const page = await (await fetch(new URL('/sales', address))).text();
const script = page.match(/src="([^"]+\.js)"/)?.[1];
if (!script || !(await fetch(new URL(script, address))).ok)
  throw new Error('The production bundle does not start.');
console.log('The production bundle starts.');
await server.close();
process.exit(0);
