export type LinkValues = Readonly<Record<string, string>>;

export type Link = { path: string; query: LinkValues };

/** The format of an app link: any scheme, then the host "app", the path and the query. */
const appLinkPattern = /^[^:/?#]+:\/\/app(\/[^?]*)(\?.*)?$/is;

/** Splits an app link into path and query. Returns `undefined` if the link does not open a screen of the app. */
export function parseLink(link: string): Link | undefined {
  const [, path, search = ''] = appLinkPattern.exec(link) ?? [];
  // A Venmo link returns the shopper to a payment in progress, and does not open a screen.
  if (!path || path.includes('venmo')) return undefined;
  const query: Record<string, string> = {};
  for (const [name, value] of new URLSearchParams(search)) {
    query[name] = Object.hasOwn(query, name) ? `${query[name]},${value}` : value;
  }
  // Password e-mails do not encode the token, so everything after "?token=" is the token.
  if (query.token && search.includes('?token=')) query.token = search.replaceAll('?token=', '');
  return { path, query };
}

/**
 * Returns the parameters that the path contains, or `undefined` if the path does not match the pattern. Throws an error
 * if a parameter is wrongly encoded.
 */
export function matchPath(pattern: string, path: string): LinkValues | undefined {
  const segments = pattern.split('/').map((segment) => segment.replace(/^:(\w+)$/, '(?<$1>[^/]+)'));
  const match = new RegExp(`^${segments.join('/')}$`).exec(path);
  if (!match) return undefined;
  const parameters = Object.entries(match.groups ?? {});
  return Object.fromEntries(parameters.map(([name, text]) => [name, decodeURIComponent(text)]));
}

/** Returns the pattern with its parameters filled in. */
export const fillPath = (pattern: string, params: LinkValues) =>
  pattern.replace(/:(\w+)/g, (_all, name: string) => encodeURIComponent(params[name] ?? ''));
