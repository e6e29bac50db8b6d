import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';

const thisMachinePattern = /^(?:(?:[\w.-]+\.)?localhost|127\.0\.0\.1)(?::\d+)?$/;

/** This machine's address in the local network, for phones that are not connected by cable. */
export const addressForPhones = process.env.EXPO_PUBLIC_BACKEND_HOST;

export const isThisMachine = (host = ''): boolean =>
  thisMachinePattern.test(host) || (!!addressForPhones && host.replace(/:\d+$/, '') === addressForPhones);

/**
 * Returns the name of the requested site: "reviews" for reviews.localhost:4010, "country" for fr.country.localhost, ""
 * for this machine's own address. Phones cannot resolve such host names, so they send them in the header
 * `x-forwarded-host`.
 */
export const siteOf = ({ host, 'x-forwarded-host': requestedHost = host }: IncomingHttpHeaders): string =>
  /([\w-]+)\.localhost(?::\d+)?$/.exec(String(requestedHost))?.[1] ?? '';

/**
 * Returns true for requests from a page that another machine has served, and for requests to a foreign host name. They
 * must be refused, because any website in the browser can send requests to this machine.
 */
export const isFromForeignSite = ({ headers }: IncomingMessage): boolean =>
  !isThisMachine(headers.host) || (!!headers.origin && !isThisMachine(headers.origin.replace(/^https?:\/\//, '')));

/** Allows pages from this machine to read the reply. Without `origin`, the browser does not check these headers. */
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
