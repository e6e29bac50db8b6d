export type Values = Readonly<Record<string, string>>;

export type Link = { path: string; query: Values };

/** Whoever opens it; what follows the host belongs to the routes. */
const form = /^[^:/?#]+:\/\/app(\/[^?]*)(\?.*)?$/is;

/** Nothing for a link that is not for the routes of this app. */
export function parseLink(link: string): Link | undefined {
  const [, path, search = ''] = form.exec(link) ?? [];
  // Those belong to a payment that is under way.
  if (!path || path.includes('venmo')) return undefined;
  const query: Record<string, string> = {};
  for (const [name, value] of new URLSearchParams(search)) {
    query[name] = Object.hasOwn(query, name) ? `${query[name]},${value}` : value;
  }
  // A token may hold any character, and the mails write it as it is.
  if (query.token && search.includes('?token=')) query.token = search.replaceAll('?token=', '');
  return { path, query };
}

/** Undefined when the path doesn't match. Throws on a parameter that is encoded wrongly. */
export function matchPath(pattern: string, path: string): Values | undefined {
  const segments = pattern.split('/').map((segment) => segment.replace(/^:(\w+)$/, '(?<$1>[^/]+)'));
  const match = new RegExp(`^${segments.join('/')}$`).exec(path);
  if (!match) return undefined;
  const found = Object.entries(match.groups ?? {});
  return Object.fromEntries(found.map(([name, text]) => [name, decodeURIComponent(text)]));
}

/** The path that a pattern stands for. */
export const fillPath = (pattern: string, params: Values) =>
  pattern.replace(/:(\w+)/g, (_all, name: string) => encodeURIComponent(params[name] ?? ''));
