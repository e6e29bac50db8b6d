import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { basename, extname, join, normalize } from 'node:path';

const contentTypes: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.mp4': 'video/mp4',
  '.otf': 'font/otf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
};

/** Sends the requested file. Resolves to false if the folder does not have it. */
export async function sendFile(folder: string, request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  const { pathname } = new URL(request.url ?? '/', 'http://localhost');
  // `normalize` of an absolute path never leads above its root, so the address cannot leave the folder.
  const file = join(folder, normalize(decodeURIComponent(pathname === '/' ? '/index.html' : pathname)));
  const stats = await stat(file).catch(() => undefined);
  if (!stats?.isFile()) return false;
  const headers = {
    'content-type': contentTypes[extname(file)] ?? 'application/octet-stream',
    'content-length': stats.size,
    // Files with a hash in their name never change.
    'cache-control': /[0-9a-f]{32}/.test(basename(file)) ? 'max-age=31536000, immutable' : 'no-cache',
  };
  response.writeHead(200, headers);
  if (request.method === 'HEAD') response.end();
  else createReadStream(file).pipe(response);
  return true;
}
