import mapValues from 'lodash/mapValues.js';
import type { Handler } from './call.ts';

/** By method and path: "GET /products/:product". A "*" at the end stands for whatever follows. */
export type Routes = Readonly<Record<string, Handler>>;

/** Where a group of routes is served: a site (see `Call`), and what its paths begin with. */
export type Mount = { site?: string; at?: string; routes: Routes };

export type Found = { handler: Handler; params: Record<string, string> };
export type Router = (method: string, site: string, path: string) => Found | undefined;

const tidy = (path: string): string => path.replace(/\/{2,}/g, '/').replace(/\/$/, '');

export function createRouter(mounts: readonly Mount[]): Router {
  const known = mounts.flatMap(({ site = '', at = '', routes }) =>
    Object.entries(routes).map(([route, handler]) => {
      const place = tidy(route.replace(' ', ` ${site}${at}`));
      const pattern = place
        .replaceAll('.', '\\.')
        .replace(/:(\w+)/g, '(?<$1>[^/]+)')
        .replace('/*', '(/.*)?');
      return { order: place.replace(/:\w+/g, '~').replace('*', '~~'), pattern: new RegExp(`^${pattern}$`), handler };
    }),
  );
  // "~" comes behind all that paths are made of, so a fixed segment wins over a parameter in the same position.
  known.sort((a, b) => (a.order < b.order ? -1 : 1));
  const twice = known.find(({ order }, i) => order === known[i + 1]?.order);
  if (twice) throw new Error(`Two handlers for ${twice.order}`);

  return (method, site, path) => {
    // Fails for an address that nobody can read.
    decodeURI(path);
    const asked = tidy(`${method} ${site}${path}`);
    for (const { pattern, handler } of known) {
      const found = pattern.exec(asked);
      // Only now: what somebody has typed or scanned may hold a slash.
      if (found) return { handler, params: mapValues({ ...found.groups }, decodeURIComponent) };
    }
  };
}
