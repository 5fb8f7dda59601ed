/*
 * Starts the development server and prints an introduction with its address.
 */
import { ensurePackages } from './packages.js';

ensurePackages();
/**
 * Imported only after `ensurePackages`, since a static import would be resolved before that call.
 */
const { createServer } = await import('vite');
const server = await createServer({
  server: { port: Number(process.env.PORT) || 5173, host: process.env.HOST },
});
await server.listen();
/**
 * The addresses are known only once the server listens.
 */
const address = server.resolvedUrls?.local[0] ?? '';
const { introduction } = await server.ssrLoadModule('/house/developers/introduction.ts');
console.log(introduction(address));
