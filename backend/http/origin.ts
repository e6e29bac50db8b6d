import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';

const thisMachine = /^(?:(?:[\w.-]+\.)?localhost|127\.0\.0\.1)(?::\d+)?$/;

/** This machine's address in the local network, for phones that are not connected by cable. */
export const addressForPhones = process.env.EXPO_PUBLIC_BACKEND_HOST;

export const isThisMachine = (host = ''): boolean =>
  thisMachine.test(host) || (!!addressForPhones && host.replace(/:\d+$/, '') === addressForPhones);

/**
 * "reviews" for reviews.localhost:4010, "country" for fr.country.localhost, "" for the machine itself. Phones cannot
 * find such hosts, so they send the name in a header.
 */
export const siteOf = ({ host, 'x-forwarded-host': meant = host }: IncomingHttpHeaders): string =>
  /([\w-]+)\.localhost(?::\d+)?$/.exec(String(meant))?.[1] ?? '';

/**
 * Any page in the browser can send requests to this machine. Only this machine's own pages may do so, and only to its
 * own host names.
 */
export const isFromForeignSite = ({ headers }: IncomingMessage): boolean =>
  !isThisMachine(headers.host) || (!!headers.origin && !isThisMachine(headers.origin.replace(/^https?:\/\//, '')));

/** Allows this machine's pages to read our replies. A request without an origin does not come from a page. */
export function corsHeaders(request: IncomingMessage): Record<string, string> {
  const { origin } = request.headers;
  if (!origin || isFromForeignSite(request)) return {};
  return { 'access-control-allow-origin': origin, 'access-control-expose-headers': '*', vary: 'origin' };
}

export const preflightHeaders = ({ headers }: IncomingMessage): Record<string, string> => ({
  'access-control-allow-methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
  'access-control-allow-headers': headers['access-control-request-headers'] ?? '',
  'access-control-max-age': '600',
});
