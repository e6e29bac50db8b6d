import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';

const thisMachine = /^(?:(?:[\w.-]+\.)?localhost|127\.0\.0\.1)(?::\d+)?$/;

/** The name in the local network that a phone without a cable asks for, if the start gives one. */
export const addressForPhones = process.env.EXPO_PUBLIC_BACKEND_HOST;

export const isThisMachine = (host = ''): boolean =>
  thisMachine.test(host) || (!!addressForPhones && host.replace(/:\d+$/, '') === addressForPhones);

/**
 * "reviews" for reviews.localhost:4010, "country" for fr.country.localhost, "" for the machine itself. Phones know no such
 * names and send them along.
 */
export const siteOf = ({ host, 'x-forwarded-host': meant = host }: IncomingHttpHeaders): string =>
  /([\w-]+)\.localhost(?::\d+)?$/.exec(String(meant))?.[1] ?? '';

/** Any page in the browser can reach this machine. Only its own pages may, and only under its own names. */
export const isForeign = ({ headers }: IncomingMessage): boolean =>
  !isThisMachine(headers.host) || (!!headers.origin && !isThisMachine(headers.origin.replace(/^https?:\/\//, '')));

/** Lets pages of this machine read our answers. Without an origin there is no page that asks. */
export function sharingHeaders(request: IncomingMessage): Record<string, string> {
  const { origin } = request.headers;
  if (!origin || isForeign(request)) return {};
  return { 'access-control-allow-origin': origin, 'access-control-expose-headers': '*', vary: 'origin' };
}

export const preflightHeaders = ({ headers }: IncomingMessage): Record<string, string> => ({
  'access-control-allow-methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
  'access-control-allow-headers': headers['access-control-request-headers'] ?? '',
  'access-control-max-age': '600',
});
