import type { IncomingHttpHeaders } from 'node:http';

/** The data of a running back end. `shop.ts` creates it and declares its fields. */
// biome-ignore lint/suspicious/noEmptyInterface: `shop.ts` adds the fields, and this folder must not import it
export interface Shop {}

/** A parsed request. */
export type Call = {
  method: string;
  /** The part of the host name before ".localhost": "reviews" for reviews.localhost. Empty for the commerce API. */
  site: string;
  path: string;
  params: Readonly<Record<string, string>>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** From JSON or a form. Empty if the request has no body. */
  body: Readonly<Record<string, unknown>>;
  shop: Shop;
};

/** The result is sent as JSON with status 200, unless it is a `Reply`. */
export type Handler = (call: Call) => unknown;

/** For a reply that is not JSON, or has another status than 200. Texts and bytes are sent unchanged. */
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

/** Handlers throw this error to end the request with `reply`. */
export class Refusal extends Error {
  readonly reply: Reply;

  constructor(status: number, body: unknown) {
    super(JSON.stringify(body));
    this.reply = new Reply(status, body);
  }
}

/** An error in the format of the commerce API. */
export const refusal = (type: string, message: string, status = 400): Refusal =>
  new Refusal(status, { errors: [{ type, message }] });

/** Returns the requested page of a list. */
export function paginate<Item>(call: Call, all: Item[], defaultSize: number) {
  const pageSize = Math.max(1, numberParameter(call, 'pageSize', defaultSize));
  const currentPage = Math.max(0, numberParameter(call, 'currentPage', 0));
  const totalPages = Math.ceil(all.length / pageSize);
  const pageItems = all.slice(currentPage * pageSize, (currentPage + 1) * pageSize);
  return { pageItems, pagination: { currentPage, pageSize, totalPages, totalResults: all.length } };
}

/** Returns a number from the query, or the default if the value is missing or not a number. */
export function numberParameter({ query }: Call, name: string, fallback: number): number {
  const value = Number(query.get(name) ?? Number.NaN);
  return Number.isFinite(value) ? value : fallback;
}
