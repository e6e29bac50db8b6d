import { get, request } from 'node:http';
import type { Address } from '../src/records/address.ts';
import type { TokenReply } from '../src/records/token.ts';
import { standardModeCode } from './cart/delivery.ts';
import { Catalogue } from './catalogue/catalogue.ts';
import type { Garment } from './catalogue/productLines.ts';
import { items } from './catalogue/styles.ts';
import type { ControlCall, ControlReply } from './http/control.ts';
import { appClient } from './members/session.ts';
import type { BackEnd } from './server.ts';

export type Answer<Body> = { status: number; body: Body };

type RequestOptions = {
  query?: Record<string, string>;
  body?: unknown;
  /** Sent as a form in place of JSON. */
  form?: Record<string, string>;
  headers?: Record<string, string | undefined>;
  /** The service to call, such as "cards" for cards.localhost. */
  site?: string;
};

const appHeaders = { client: 'vma', region: 'vka', app_version: '6.10.1', 'x-zoz-uniqueid': 'VMA_Test' };

/** Simulates the app on one phone: sends the same requests, and keeps the access token. */
export class Phone {
  #backEnd: BackEnd;
  user = 'anonymous';
  token?: string;

  constructor(backEnd: BackEnd) {
    this.#backEnd = backEnd;
  }

  sendRequest<Body>(
    method: string,
    path: string,
    { query, body, form, headers, site }: RequestOptions = {},
  ): Promise<Answer<Body>> {
    const { port } = new URL(this.#backEnd.origin);
    const text = form ? new URLSearchParams(form).toString() : body === undefined ? '' : JSON.stringify(body);
    const allHeaders = {
      ...appHeaders,
      ...(this.token && { user_token: this.token, token_type: 'hybris' }),
      'content-type': form ? 'application/x-www-form-urlencoded' : 'application/json',
      'content-length': String(Buffer.byteLength(text)),
      host: `${site ? `${site}.` : ''}localhost:${port}`,
      ...headers,
    };
    return new Promise((resolve, reject) => {
      const clientRequest = request(
        {
          port,
          method,
          path: query ? `${path}?${new URLSearchParams(query)}` : path,
          headers: Object.fromEntries(Object.entries(allHeaders).filter(([, value]) => value !== undefined)),
        },
        async (response) => {
          let answer = '';
          for await (const chunk of response) answer += chunk;
          const isJson = response.headers['content-type']?.startsWith('application/json');
          resolve({ status: response.statusCode ?? 0, body: isJson ? JSON.parse(answer) : answer });
        },
      );
      clientRequest.on('error', reject).end(text);
    });
  }

  /** Sends a request below the path of the American site, as the phone's current user. */
  sendToShop<Body>(method: string, path: string, options?: RequestOptions): Promise<Answer<Body>> {
    return this.sendRequest(method, `/vma/commerce/v1/vellUSSite/users/${this.user}${path}`, options);
  }

  /** Sets the bag's delivery address, and standard delivery. The shop accepts no order without a delivery mode. */
  async shipTo(guid: string, address: object) {
    const { body } = await this.sendToShop<Address>('POST', `/carts/${guid}/addresses/delivery`, { body: address });
    await this.sendToShop('PUT', `/carts/${guid}/deliverymode`, { query: { deliveryModeId: standardModeCode } });
    return body;
  }

  async #takeToken(grant: Record<string, string>): Promise<Answer<TokenReply>> {
    const path = '/vma/commerce/v1/authorizationserver/oauth/token';
    const answer = await this.sendRequest<TokenReply>('POST', path, { body: { ...appClient, ...grant } });
    if (answer.status === 200) this.token = answer.body.access_token;
    return answer;
  }

  async becomeGuest(): Promise<this> {
    await this.#takeToken({ grant_type: 'client_credentials' });
    this.user = 'anonymous';
    return this;
  }

  async signIn({ uid, password }: { uid: string; password: string }): Promise<Answer<TokenReply>> {
    const answer = await this.#takeToken({ grant_type: 'password', username: uid, password });
    if (answer.status === 200) this.user = 'current';
    return answer;
  }

  renewToken = (refresh_token: string) => this.#takeToken({ grant_type: 'refresh_token', refresh_token });

  control = async (call: ControlCall): Promise<ControlReply> =>
    (await this.sendRequest<ControlReply>('POST', '/_control', { body: call })).body;
}

export const download = (
  address: string,
  headers: Record<string, string> = {},
): Promise<{ status?: number; type?: string; bytes: Buffer }> =>
  new Promise((resolve, reject) => {
    get(address, { headers }, async (response) => {
      const chunks: Buffer[] = [];
      for await (const chunk of response) chunks.push(chunk);
      resolve({ status: response.statusCode, type: response.headers['content-type'], bytes: Buffer.concat(chunks) });
    }).on('error', reject);
  });

/** Returns the code of a product size with at least `least` pieces in the warehouse. */
export function findInStock(garment: Garment, least = 10): string {
  const catalogue = new Catalogue();
  const availableVariant = items
    .filter(({ style }) => style.line.garment === garment && style.saleState === 'normal')
    .flatMap(({ variants }) => variants)
    .find((variant) => catalogue.stockOnline(variant) >= least);
  if (!availableVariant) throw new Error(`No ${garment} is in stock`);
  return availableVariant.code;
}
