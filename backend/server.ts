import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { basename, extname, join, normalize } from 'node:path';

export type BackEnd = { origin: string; close(): Promise<void> };

type Options = {
  /** 0 takes any free port. */
  port?: number;
  /** Folder of the built app, which the back end then serves as well. */
  app?: string;
};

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

function sendJson(response: ServerResponse, status: number, body: unknown) {
  response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body));
}

/** Answers whether the folder holds what was asked for. */
async function sendFile(folder: string, request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  const { pathname } = new URL(request.url ?? '/', 'http://localhost');
  // `normalize` of an absolute path cannot climb above its root, however the address was written.
  const file = join(folder, normalize(decodeURIComponent(pathname === '/' ? '/index.html' : pathname)));
  const found = await stat(file).catch(() => undefined);
  if (!found?.isFile()) return false;
  const headers = {
    'content-type': contentTypes[extname(file)] ?? 'application/octet-stream',
    'content-length': found.size,
    // A file with a hash in its name never changes.
    'cache-control': /[0-9a-f]{32}/.test(basename(file)) ? 'max-age=31536000, immutable' : 'no-cache',
  };
  response.writeHead(200, headers);
  if (request.method === 'HEAD') response.end();
  else createReadStream(file).pipe(response);
  return true;
}

async function answer({ app }: Options, request: IncomingMessage, response: ServerResponse) {
  const reads = request.method === 'GET' || request.method === 'HEAD';
  if (app && reads && (await sendFile(app, request, response))) return;
  sendJson(response, 404, {
    errors: [{ type: 'UnknownResourceError', message: `There is no resource for ${request.url}` }],
  });
}

/** Listens on this machine only: it knows no real secrets, and trusts whoever reaches it. */
export async function startBackEnd(options: Options = {}): Promise<BackEnd> {
  const server = createServer((request, response) => {
    answer(options, request, response).catch((error: Error) => {
      if (response.headersSent) response.destroy(error);
      else sendJson(response, 400, { errors: [{ type: 'BadRequestError', message: error.message }] });
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(options.port ?? 0, '127.0.0.1', resolve);
  });
  const { port } = server.address() as AddressInfo;
  return {
    origin: `http://localhost:${port}`,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
