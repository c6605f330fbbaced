/*
 * Runs a small HTTP server on the loopback interface over the built app. A request is mapped to a
 * file, answered with 404 if there is none, and otherwise sent with Brotli, except for fonts. The
 * caller gets the address and a function that ends the server.
 */
import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import { type Server, createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';
import { root } from './tools.ts';

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.mjs': 'text/javascript',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
};

/**
 * Serves the release build the way a phone would find it: compressed, and only files that exist. Compressing as
 * tightly as a release does takes seconds, so it is done only for those who weigh what is sent.
 */
export async function serveApp(
  port = 0,
  { isWeighed = false } = {},
): Promise<{ address: string; close: () => Promise<void> }> {
  const folder = join(root, 'dist/app/browser');
  const params = { [constants.BROTLI_PARAM_QUALITY]: isWeighed ? constants.BROTLI_MAX_QUALITY : 1 };
  // Kept by path for as long as the server runs, so only the first request for a file pays for
  // compressing it, and a later build does not show until a restart.
  const compressed = new Map<string, Buffer>();

  const server: Server = createServer(async (request, response) => {
    const { pathname } = new URL(request.url ?? '/', 'http://app');
    const file = join(folder, normalize(decodeURIComponent(pathname === '/' ? '/index.html' : pathname)));
    if (!file.startsWith(folder) || !(await stat(file).catch(() => undefined))?.isFile()) {
      response.writeHead(404).end();
      return;
    }
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    // WOFF2 is compressed with Brotli already, so a second pass would gain next to nothing.
    if (extname(file) === '.woff2') {
      response.writeHead(200, { 'Content-Type': type });
      createReadStream(file).pipe(response);
      return;
    }
    if (!compressed.has(file)) compressed.set(file, brotliCompressSync(await readFile(file), { params }));
    response.writeHead(200, { 'Content-Type': type, 'Content-Encoding': 'br' }).end(compressed.get(file));
  });

  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve));
  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}/`,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        // Without this, close would wait for connections that browsers keep open.
        server.closeAllConnections();
      }),
  };
}
