import { readdirSync, readFileSync } from 'node:fs';
import type { RequestListener } from 'node:http';
import { extname, join } from 'node:path';
import { gzipSync } from 'node:zlib';

const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
};

/** Serves a built app as a web server would: compressed, and its one page for every address of the app. */
export function builtFiles(folder: string): RequestListener {
  const files = new Map(
    readdirSync(folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map((entry) => join(entry.parentPath, entry.name))
      .map((file) => [file.slice(folder.length).replaceAll('\\', '/'), read(file)]),
  );
  return (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://app');
    const file = files.get(pathname) ?? (extname(pathname) ? undefined : files.get('/index.html'));
    if (!file) {
      response.writeHead(404).end();
      return;
    }
    response.writeHead(200, file.headers).end(file.content);
  };
}

function read(file: string) {
  const type = types[extname(file)] ?? 'application/octet-stream';
  const isText = /^text|json|javascript|svg|wasm/.test(type);
  const content = readFileSync(file);
  return {
    headers: { 'Content-Type': type, ...(isText && { 'Content-Encoding': 'gzip' }) },
    content: isText ? gzipSync(content) : content,
  };
}
