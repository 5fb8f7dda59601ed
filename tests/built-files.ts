/*
 * Lists the files of a folder once, when the listener is made, so the build must be finished by
 * then. A file is read and compressed at its first request, and the answer is kept in memory for
 * later ones. Changes on disk after that are not seen.
 */
import { readdirSync, readFileSync } from 'node:fs';
import type { RequestListener } from 'node:http';
import { extname, join } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
};

/**
 * Serves a built app as a web server would: compressed, and its one page for every address of the app. The best
 * quality, which content networks have at hand, takes a while.
 */
export function builtFiles(folder: string, { quality = 4 } = {}): RequestListener {
  const files = new Map(
    readdirSync(folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => join(entry.parentPath, entry.name))
      .map((file) => [file.slice(folder.length).replaceAll('\\', '/'), file]),
  );
  const read = (file: string) => {
    const type = types[extname(file)] ?? 'application/octet-stream';
    const content = readFileSync(file);
    // This font format is already compressed with Brotli, so a second pass would gain next to
    // nothing.
    if (type === 'font/woff2') return { headers: { 'Content-Type': type }, content };
    const headers = { 'Content-Type': type, 'Content-Encoding': 'br' };
    const params = { [constants.BROTLI_PARAM_QUALITY]: quality };
    return { headers, content: brotliCompressSync(content, { params }) };
  };
  const known = new Map<string, ReturnType<typeof read>>();
  return (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://app');
    // `/sales/details/103` has no extension and gets the page, while an unknown `/gone.js` gets a
    // 404 rather than HTML in place of a script.
    const file = files.get(pathname) ?? (extname(pathname) ? undefined : files.get('/index.html'));
    if (!file) {
      response.writeHead(404).end();
      return;
    }
    const answer = known.get(file) ?? read(file);
    known.set(file, answer);
    response.writeHead(200, answer.headers).end(answer.content);
  };
}
