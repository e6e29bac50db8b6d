import { randomUUID } from 'node:crypto';
import type { TokenReply } from '../../src/records/token.ts';
import type { Clock } from '../clock.ts';
import { type CountryCode, countryOf } from '../countries.ts';
import { type Call, Refusal, refusal } from '../http/call.ts';
import { expiredToken } from '../http/control.ts';
import type { Sent } from '../http/fields.ts';
import type { Member } from './members.ts';

/** Who asks. Without a member it is a guest, whose bag hangs on the session's id. */
export type Session = {
  id: string;
  member?: Member;
  expires: number;
  preferredStore?: string;
  /** The country of the shop that the session used last, for services whose calls don't name one. */
  country?: CountryCode;
};

/** The app's own name at the token service, in its local settings too. */
export const appClient = { client_id: 'localcommerceclient0', client_secret: 'local-commerce-secret-'.padEnd(40, '0') };

const lifetime = 3600;

// Tokens are random although all data is the same after each start: an app that still holds one from before the
// start must be refused, not taken for someone else.
export class Sessions {
  #clock: Clock;
  #open = new Map<string, Session>();
  #renewable = new Map<string, Member>();

  constructor(clock: Clock) {
    this.#clock = clock;
  }

  open(member?: Member): TokenReply {
    const access_token = randomUUID();
    this.#open.set(access_token, { id: randomUUID(), member, expires: this.#clock.now() + lifetime * 1000 });
    const reply: TokenReply = { access_token, token_type: 'bearer', expires_in: lifetime };
    if (!member) return reply;
    const refresh_token = randomUUID();
    this.#renewable.set(refresh_token, member);
    return { ...reply, refresh_token, customerId: member.id };
  }

  /** A refresh token is good once: the answer brings the next one. */
  renew(refreshToken: unknown): TokenReply | undefined {
    const member = this.#renewable.get(String(refreshToken));
    this.#renewable.delete(String(refreshToken));
    return member && !member.locked ? this.open(member) : undefined;
  }

  end(member: Member) {
    for (const [token, session] of this.#open) if (session.member === member) this.#open.delete(token);
    for (const [token, owner] of this.#renewable) if (owner === member) this.#renewable.delete(token);
  }

  find(token: string): Session | undefined {
    return this.#open.get(token);
  }
}

export const isAppClient = (sent: Sent): boolean =>
  sent.client_id === appClient.client_id && sent.client_secret === appClient.client_secret;

/** The headers that tell which app asks; every request of it has them, with or without a person. */
export function requireApp({ headers }: Call) {
  for (const name of ['client', 'region', 'app_version', 'x-zoz-uniqueid']) {
    if (!headers[name]) throw refusal('MissingHeaderError', `The header ${name} is missing`);
  }
}

/** The session of a token, wherever the call carries it. */
export function sessionOf({ shop }: Call, token: string | string[] | undefined): Session {
  if (!token) throw new Refusal(401, { error: 'Authentication denied.' });
  const session = shop.sessions.find(String(token));
  if (!session) throw refusal('InvalidTokenError', 'The access token is unknown');
  if (session.expires <= shop.clock.now()) throw expiredToken();
  return session;
}

/**
 * Refuses a call without a valid token, and one whose path names a member that the token does not belong to.
 * India's app says who it is by the client's own credentials in place of the token's type.
 */
export function requireToken(call: Call): Session {
  const { headers, params, shop } = call;
  requireApp(call);
  if (headers.token_type !== 'hybris' && !isAppClient(headers)) {
    throw refusal('InvalidAuthorizationHeaderException', 'The token has no type');
  }
  const session = sessionOf(call, headers.user_token);
  if (params.site) session.country = countryOf(params.site);
  const named = params.user && shop.members.find(params.user);
  // A phone keeps the last member's id after a sign-out, so a guest may name one: it opens nothing of the member's.
  if (named && session.member && named !== session.member) {
    throw refusal('InvalidTokenError', 'The access token belongs to someone else');
  }
  return session;
}

/** Some services want the token a second time. */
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

/** The services for purchases at a till take the same token under other names. */
export function requireStoreCustomer(call: Call): Member {
  requireApp(call);
  const { member } = sessionOf(call, call.headers.hybristoken);
  if (!member || (call.headers.customerid && call.headers.customerid !== member.id)) {
    throw refusal('InvalidTokenError', 'The access token does not belong to this customer');
  }
  return member;
}
