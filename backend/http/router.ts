import type { Handler } from './call.ts';

/** By method and path: "GET /products/:product". A "*" at the end stands for whatever follows. */
export type Routes = Readonly<Record<string, Handler>>;

/** Where a group of routes is served: a site (see `Call`), and what its paths begin with. */
export type Mount = { site?: string; at?: string; routes: Routes };

type Place = {
  fixed: Map<string, Place>;
  variable?: Place;
  rest?: Place;
  methods: Map<string, { handler: Handler; names: string[] }>;
};

const place = (): Place => ({ fixed: new Map(), methods: new Map() });

const segmentsOf = (path: string): string[] => path.split('/').filter(Boolean);

export type Found = { handler: Handler; params: Record<string, string> };
export type Router = (method: string, site: string, path: string) => Found | undefined;

/** A fixed segment wins over a parameter in the same position. */
export function createRouter(mounts: readonly Mount[]): Router {
  const sites = new Map<string, Place>();

  for (const { site = '', at = '', routes } of mounts) {
    for (const [route, handler] of Object.entries(routes)) {
      const [method = '', path = ''] = route.split(' ');
      const names: string[] = [];
      let here = sites.get(site) ?? place();
      sites.set(site, here);
      for (const segment of segmentsOf(at + path)) {
        if (segment.startsWith(':')) {
          names.push(segment.slice(1));
          here.variable ??= place();
          here = here.variable;
        } else if (segment === '*') {
          here.rest ??= place();
          here = here.rest;
        } else {
          const next = here.fixed.get(segment) ?? place();
          here.fixed.set(segment, next);
          here = next;
        }
      }
      if (here.methods.has(method)) throw new Error(`Two handlers for ${method} ${site}${at}${path}`);
      here.methods.set(method, { handler, names });
    }
  }

  return (method, site, path) => {
    const segments = segmentsOf(path);
    const answer = (here: Place | undefined, values: string[]): Found | undefined => {
      const found = here?.methods.get(method);
      if (!found) return undefined;
      const params = Object.fromEntries(found.names.map((name, i) => [name, values[i] ?? '']));
      return { handler: found.handler, params };
    };
    const search = (here: Place | undefined, index: number, values: string[]): Found | undefined => {
      if (!here) return undefined;
      const segment = segments[index];
      const exact =
        segment === undefined
          ? answer(here, values)
          : (search(here.fixed.get(segment), index + 1, values) ??
            search(here.variable, index + 1, [...values, decodeURIComponent(segment)]));
      return exact ?? answer(here.rest, values);
    };
    return search(sites.get(site), 0, []);
  };
}
