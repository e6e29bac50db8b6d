import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { readBody } from './http/body.ts';
import { type Call, Refusal, Reply, refusal } from './http/call.ts';
import { checkRequest, omitEmptyPlatformFields, removeUnknownFields } from './http/contract.ts';
import { Control, type ControlCall, type ControlReply, DroppedConnection } from './http/control.ts';
import { sendFile } from './http/files.ts';
import { addressForPhones, corsHeaders, isFromForeignSite, preflightHeaders, siteOf } from './http/origin.ts';
import { createRouter } from './http/router.ts';
import { mounts } from './routes.ts';
import { createShop } from './shop.ts';

export type BackEnd = { origin: string; close(): Promise<void> };

type BackEndOptions = {
  /** 0 uses any free port. */
  port?: number;
  /** The folder of the built app, if the back end also serves the app. */
  app?: string;
};

function send(request: IncomingMessage, response: ServerResponse, { status, body = '', headers }: Reply) {
  const ready = typeof body === 'string' || body instanceof Uint8Array;
  const bytes = ready ? body : JSON.stringify(body);
  response.writeHead(status, {
    'content-type': ready ? 'text/plain; charset=utf-8' : 'application/json',
    'content-length': Buffer.byteLength(bytes),
    ...corsHeaders(request),
    ...headers,
  });
  response.end(request.method === 'HEAD' ? undefined : bytes);
}

const invalidAddressRefusal = refusal('BadRequestError', 'The address cannot be read');

function toErrorReply(error: unknown): Reply {
  if (error instanceof Refusal) return error.reply;
  if (error instanceof URIError) return invalidAddressRefusal.reply;
  console.error(error);
  return refusal('ServerError', 'The back end has a fault; its console tells more', 500).reply;
}

/**
 * Starts the back end. It only listens on this machine, because it accepts requests from everybody who can reach it.
 * With `addressForPhones`, it also listens in the local network. This is acceptable, because it contains no real
 * secrets.
 */
export async function startBackEnd({ port, app }: BackEndOptions = {}): Promise<BackEnd> {
  const route = createRouter(mounts);
  const control = new Control();
  const listen = (address: string, port = 0) =>
    new Promise<Server>((resolve, reject) => {
      // Keeps idle connections open for a test that is busy for some seconds and then sends its next request.
      const server = createServer({ keepAliveTimeout: 60_000 }, take).listen(port, address, () => resolve(server));
      server.once('error', reject);
    });
  const take = (request: IncomingMessage, response: ServerResponse) => {
    answer(request, response).catch((error: unknown) => {
      if (error instanceof DroppedConnection || response.headersSent) response.destroy();
      else send(request, response, toErrorReply(error));
    });
  };
  const localServer = await listen('127.0.0.1', port);
  const { port: ownPort } = localServer.address() as AddressInfo;
  const servers = addressForPhones ? [localServer, await listen(addressForPhones, ownPort)] : [localServer];
  const origin = `http://localhost:${ownPort}`;
  let shop = createShop(origin);

  function handleControlCall({ reset, next, advance }: ControlCall): ControlReply {
    if (reset) {
      control.reset();
      shop = createShop(origin);
    }
    if (next) control.addScripts(next);
    if (advance) shop.clock.advance(advance);
    return { now: shop.clock.now(), log: control.log, emails: shop.emails, books: shop.books };
  }

  async function answer(request: IncomingMessage, response: ServerResponse) {
    if (isFromForeignSite(request)) throw refusal('ForbiddenError', 'Only pages of this machine are served', 403);
    if (request.method === 'OPTIONS') return send(request, response, new Reply(204, '', preflightHeaders(request)));

    if (!URL.canParse(request.url ?? '', origin)) throw invalidAddressRefusal;
    const { pathname: path, searchParams: query } = new URL(request.url ?? '/', origin);
    const method = request.method === 'HEAD' ? 'GET' : (request.method ?? 'GET');
    const body = await readBody(request);
    if (path === '/_control') return send(request, response, new Reply(200, handleControlCall(body)));

    const site = siteOf(request.headers);
    const match = route(method, site, path);
    if (!match && app && !site && method === 'GET' && (await sendFile(app, request, response))) return;

    const call: Call = { method, site, path, params: match?.params ?? {}, query, headers: request.headers, body, shop };
    let reply: Reply;
    let isLost: boolean | undefined;
    try {
      const intervention = await control.applyScript(call, () => response.destroy());
      const scripted = intervention.reply;
      isLost = intervention.isLost && !scripted;
      if (!match && !scripted) throw refusal('UnknownResourceError', `There is no resource for ${method} ${path}`, 404);
      if (scripted && !intervention.isLost) reply = scripted;
      else {
        checkRequest(call);
        const result = await match?.handler(call);
        const ownReply = removeUnknownFields(call, result instanceof Reply ? result : new Reply(200, result));
        reply = scripted ?? omitEmptyPlatformFields(call, ownReply);
      }
    } catch (error) {
      if (error instanceof DroppedConnection) throw error;
      reply = toErrorReply(error);
    }
    // Pictures are not logged, because a list page requests dozens of them.
    if (!(reply.body instanceof Uint8Array)) control.logRequest(call, reply.status);
    if (isLost) throw new DroppedConnection();
    send(request, response, reply);
  }

  return {
    origin,
    async close() {
      const closed = servers.map((server) => new Promise((resolve) => server.close(resolve)));
      for (const server of servers) server.closeAllConnections();
      await Promise.all(closed);
    },
  };
}
