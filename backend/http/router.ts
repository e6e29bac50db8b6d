import mapValues from 'lodash/mapValues.js';
import type { Handler } from './call.ts';

/** Handlers by method and path, such as "GET /products/:product". A "*" at the end matches the rest of any path. */
export type Routes = Readonly<Record<string, Handler>>;

/** A group of routes, with the site that serves them (see `Call`) and the beginning of their paths. */
export type Mount = { site?: string; basePath?: string; routes: Routes };

export type RouteMatch = { handler: Handler; params: Record<string, string> };
export type Router = (method: string, site: string, path: string) => RouteMatch | undefined;

const normalizePath = (path: string): string => path.replace(/\/{2,}/g, '/').replace(/\/$/, '');

export function createRouter(mounts: readonly Mount[]): Router {
  const compiledRoutes = mounts.flatMap(({ site = '', basePath = '', routes }) =>
    Object.entries(routes).map(([route, handler]) => {
      const place = normalizePath(route.replace(' ', ` ${site}${basePath}`));
      const pattern = place
        .replaceAll('.', '\\.')
        .replace(/:(\w+)/g, '(?<$1>[^/]+)')
        .replace('/*', '(/.*)?');
      return { order: place.replace(/:\w+/g, '~').replace('*', '~~'), pattern: new RegExp(`^${pattern}$`), handler };
    }),
  );
  // In `order`, parameters are written as "~", which sorts after all other characters in paths. So a fixed segment wins
  // over a parameter in the same position.
  compiledRoutes.sort((a, b) => (a.order < b.order ? -1 : 1));
  const duplicate = compiledRoutes.find(({ order }, i) => order === compiledRoutes[i + 1]?.order);
  if (duplicate) throw new Error(`Two handlers for ${duplicate.order}`);

  return (method, site, path) => {
    // Throws if the address is not encoded correctly, so that the request is refused.
    decodeURI(path);
    const requestLine = normalizePath(`${method} ${site}${path}`);
    for (const { pattern, handler } of compiledRoutes) {
      const match = pattern.exec(requestLine);
      // Parameters are decoded after the match, because a typed or scanned value can contain a slash.
      if (match) return { handler, params: mapValues({ ...match.groups }, decodeURIComponent) };
    }
  };
}
