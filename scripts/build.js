import { ensurePackages } from './packages.js';

ensurePackages();
const { build } = await import('vite');
await build();
