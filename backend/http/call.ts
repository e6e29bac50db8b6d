import type { IncomingHttpHeaders } from 'node:http';

/** All that a running back end remembers. `shop.ts` opens it, and says there what it holds. */
// biome-ignore lint/suspicious/noEmptyInterface: what it holds comes from above, which nothing here may import
export interface Shop {}

/** One request, taken apart. */
export type Call = {
  method: string;
  /** First label of the host: "" for the commerce API, "reviews" for reviews.localhost. */
  site: string;
  path: string;
  params: Readonly<Record<string, string>>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** From JSON or from a form; empty without a body. */
  body: Readonly<Record<string, unknown>>;
  shop: Shop;
};

/** What it returns is sent as JSON with status 200, unless it is a `Reply`. */
export type Handler = (call: Call) => unknown;

/** An answer that is not JSON, or not 200. Text and bytes are sent as they are. */
export class Reply {
  readonly status: number;
  readonly body: unknown;
  readonly headers: Record<string, string>;

  constructor(status: number, body?: unknown, headers: Record<string, string> = {}) {
    this.status = status;
    this.body = body;
    this.headers = headers;
  }
}

/** Thrown by a handler, it ends the call with this answer. */
export class Refusal extends Error {
  readonly reply: Reply;

  constructor(status: number, body: unknown) {
    super(JSON.stringify(body));
    this.reply = new Reply(status, body);
  }
}

/** The commerce API's own form of an error. */
export const refusal = (type: string, message: string, status = 400): Refusal =>
  new Refusal(status, { errors: [{ type, message }] });

/** The page of a list that the app asks for. */
export function pageOf<Item>(call: Call, all: Item[], usualSize: number) {
  const pageSize = Math.max(1, numberIn(call, 'pageSize', usualSize));
  const currentPage = Math.max(0, numberIn(call, 'currentPage', 0));
  const totalPages = Math.ceil(all.length / pageSize);
  const shown = all.slice(currentPage * pageSize, (currentPage + 1) * pageSize);
  return { shown, pagination: { currentPage, pageSize, totalPages, totalResults: all.length } };
}

/** Numbers in an address are texts that anybody may have typed. */
export function numberIn({ query }: Call, name: string, otherwise: number): number {
  const value = Number(query.get(name) ?? Number.NaN);
  return Number.isFinite(value) ? value : otherwise;
}
