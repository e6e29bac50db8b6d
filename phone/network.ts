import { request } from 'node:http';
import type { AppRequest } from './types.ts';

type Reply = { status: number; headers: Record<string, string>; url: string; text: string } | { error: string };

/** Android resolves only these names to this machine, and no subdomain such as reviews.localhost. */
const localHosts = new Set(['localhost', '127.0.0.1']);

/**
 * Sends a request of the app to the back end at `port`. The app always uses the same address, but each simulated phone
 * has a back end with its own port.
 */
export const sendToBackEnd = (port: string, { method, url, headers, text, isBinary }: AppRequest): Promise<Reply> =>
  new Promise((resolve) => {
    const { protocol, hostname, host, pathname, search } = new URL(url);
    if (protocol !== 'http:' || !localHosts.has(hostname))
      return resolve({ error: `Unable to resolve host "${hostname}": No address associated with hostname` });
    const requestHeaders = { ...Object.fromEntries(headers), host, 'content-length': Buffer.byteLength(text ?? '') };
    request({ host: '127.0.0.1', port, method, path: pathname + search, headers: requestHeaders }, async (response) => {
      const parts: Buffer[] = [];
      for await (const part of response) parts.push(part);
      resolve({
        status: response.statusCode ?? 0,
        headers: response.headers as Record<string, string>,
        url,
        text: Buffer.concat(parts).toString(isBinary ? 'base64' : 'utf8'),
      });
    })
      .on('error', ({ message }) => resolve({ error: message }))
      .end(text);
  });
