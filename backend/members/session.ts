import { randomUUID } from 'node:crypto';
import type { TokenReply } from '../../src/records/token.ts';
import type { Clock } from '../clock.ts';
import { type CountryCode, countryOf } from '../countries.ts';
import { type Call, Refusal, refusal } from '../http/call.ts';
import { expiredTokenRefusal } from '../http/control.ts';
import type { UnknownRecord } from '../http/fields.ts';
import type { Member } from './members.ts';

/** A session without a member belongs to a guest, whose bag is linked to the session's id. */
export type Session = {
  id: string;
  member?: Member;
  expires: number;
  preferredStore?: string;
  /** The country in the last request's path. Services whose paths name no country use it. */
  country?: CountryCode;
};

/** The app's credentials for the token service. `src/env/local.ts` has the same ones. */
export const appClient = { client_id: 'localcommerceclient0', client_secret: 'local-commerce-secret-'.padEnd(40, '0') };

const tokenLifetime = 3600;

// Tokens are random, although the members are the same after each start. An app may still have a token from before a
// restart: it must be refused, and not open another member's session.
export class Sessions {
  #clock: Clock;
  #open = new Map<string, Session>();
  #renewable = new Map<string, Member>();

  constructor(clock: Clock) {
    this.#clock = clock;
  }

  open(member?: Member): TokenReply {
    const access_token = randomUUID();
    this.#open.set(access_token, { id: randomUUID(), member, expires: this.#clock.now() + tokenLifetime * 1000 });
    const reply: TokenReply = { access_token, token_type: 'bearer', expires_in: tokenLifetime };
    if (!member) return reply;
    const refresh_token = randomUUID();
    this.#renewable.set(refresh_token, member);
    return { ...reply, refresh_token, customerId: member.id };
  }

  /** Each refresh token works once. The reply contains the next one. */
  renew(refreshToken: unknown): TokenReply | undefined {
    const member = this.#renewable.get(String(refreshToken));
    this.#renewable.delete(String(refreshToken));
    return member && !member.locked ? this.open(member) : undefined;
  }

  signOutEverywhere(member: Member) {
    for (const [token, session] of this.#open) if (session.member === member) this.#open.delete(token);
    for (const [token, owner] of this.#renewable) if (owner === member) this.#renewable.delete(token);
  }

  find(token: string): Session | undefined {
    return this.#open.get(token);
  }
}

export const isAppClient = (credentials: UnknownRecord): boolean =>
  credentials.client_id === appClient.client_id && credentials.client_secret === appClient.client_secret;

/** Checks the headers that identify the app. Every request has them, with or without a signed-in member. */
export function requireAppHeaders({ headers }: Call) {
  for (const name of ['client', 'region', 'app_version', 'x-zoz-uniqueid']) {
    if (!headers[name]) throw refusal('MissingHeaderError', `The header ${name} is missing`);
  }
}

/** Returns the session of a token. The caller passes the token, because services expect it in different headers. */
export function requireSession({ shop }: Call, token: string | string[] | undefined): Session {
  if (!token) throw new Refusal(401, { error: 'Authentication denied.' });
  const session = shop.sessions.find(String(token));
  if (!session) throw refusal('InvalidTokenError', 'The access token is unknown');
  if (session.expires <= shop.clock.now()) throw expiredTokenRefusal();
  return session;
}

/**
 * Returns the request's session. Refuses a request without a valid token, or with another member's id in the path. The
 * header `token_type` is required, except from India's app, which sends its client credentials instead.
 */
export function requireToken(call: Call): Session {
  const { headers, params, shop } = call;
  requireAppHeaders(call);
  if (headers.token_type !== 'hybris' && !isAppClient(headers)) {
    throw refusal('InvalidAuthorizationHeaderException', 'The token has no type');
  }
  const session = requireSession(call, headers.user_token);
  if (params.site) session.country = countryOf(params.site);
  const memberInPath = params.user && shop.members.find(params.user);
  // A phone keeps the last member's id after signing out, so a guest's request may contain it. The id alone gives no
  // access to the member's data.
  if (memberInPath && session.member && memberInPath !== session.member) {
    throw refusal('InvalidTokenError', 'The access token belongs to someone else');
  }
  return session;
}

/** Some services require the token in two headers: `user_token` and `authorization`. */
export function requireBearer({ headers }: Call) {
  if (headers.authorization !== `Bearer ${headers.user_token}`) {
    throw refusal('InvalidAuthorizationHeaderException', 'The authorization does not fit the token');
  }
}

export function requireMember(call: Call): Member {
  const { member } = requireToken(call);
  if (!member) throw refusal('InvalidTokenError', 'The access token is a guest’s');
  return member;
}

/** The services for store purchases expect the token in `hybristoken` and the customer id in `customerid`. */
export function requireStoreCustomer(call: Call): Member {
  requireAppHeaders(call);
  const { member } = requireSession(call, call.headers.hybristoken);
  if (!member || (call.headers.customerid && call.headers.customerid !== member.id)) {
    throw refusal('InvalidTokenError', 'The access token does not belong to this customer');
  }
  return member;
}
