export type Values = Readonly<Record<string, string>>;

export type Link = { path: string; query: Values };

/** Any scheme, then the host "app", the path and the query. */
const appLinkPattern = /^[^:/?#]+:\/\/app(\/[^?]*)(\?.*)?$/is;

/** Returns `undefined` if the link is not meant for the routes of this app. */
export function parseLink(link: string): Link | undefined {
  const [, path, search = ''] = appLinkPattern.exec(link) ?? [];
  // These links belong to a payment that is in progress.
  if (!path || path.includes('venmo')) return undefined;
  const query: Record<string, string> = {};
  for (const [name, value] of new URLSearchParams(search)) {
    query[name] = Object.hasOwn(query, name) ? `${query[name]},${value}` : value;
  }
  // The e-mails write the token as it is, so everything after "?token=" belongs to it.
  if (query.token && search.includes('?token=')) query.token = search.replaceAll('?token=', '');
  return { path, query };
}

/** Returns `undefined` if the path doesn't match. Throws if a parameter is wrongly encoded. */
export function matchPath(pattern: string, path: string): Values | undefined {
  const segments = pattern.split('/').map((segment) => segment.replace(/^:(\w+)$/, '(?<$1>[^/]+)'));
  const match = new RegExp(`^${segments.join('/')}$`).exec(path);
  if (!match) return undefined;
  const found = Object.entries(match.groups ?? {});
  return Object.fromEntries(found.map(([name, text]) => [name, decodeURIComponent(text)]));
}

/** Returns the pattern with its parameters filled in. */
export const fillPath = (pattern: string, params: Values) =>
  pattern.replace(/:(\w+)/g, (_all, name: string) => encodeURIComponent(params[name] ?? ''));
