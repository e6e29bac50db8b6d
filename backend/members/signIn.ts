import { randomInt } from 'node:crypto';
import type { RegistrationReply, TokenReply } from '../../src/records/token.ts';
import { appendCheckDigit } from '../barcode.ts';
import { countries, countryOf, isEuropean } from '../countries.ts';
import { type Call, type Handler, Refusal, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { changeProfile } from './account.ts';
import { countryFields, createMemberRecord, earnCoins, type Member } from './members.ts';
import { isAppClient, requireAppHeaders, requireSession, requireToken } from './session.ts';

const grantRefusal = (error: string, error_description: string): Refusal =>
  new Refusal(400, { error, error_description });

function requireCredentials({ shop }: Call, name: unknown, password: unknown): Member {
  const member = shop.members.find(name);
  if (!member || member.password !== password) throw grantRefusal('invalid_grant', 'Bad credentials');
  if (member.locked) throw grantRefusal('invalid_grant', 'User is disabled');
  return member;
}

const signIn = (call: Call): TokenReply =>
  call.shop.sessions.open(requireCredentials(call, call.body.username, call.body.password));

function renewSession({ body, shop }: Call): TokenReply {
  const reply = shop.sessions.renew(body.refresh_token);
  // The field must not be called "error_description": the app would then treat the reply as a general error, and not as
  // the end of the session.
  if (!reply) throw new Refusal(400, { error: 'invalid_grant', description: 'Invalid refresh token' });
  return reply;
}

/** Gives a new European member 100 coins, and the number that the app shows as a barcode at the till. */
function giveWelcomeCoins(member: Member, { shop }: Call) {
  member.profile.loyaltyID ??= appendCheckDigit(String(randomInt(7_100_000, 8_000_000)));
  earnCoins(member, 'welcome', 100, shop.clock.now(), 'Welcome');
}

/** Adds an existing European member to the loyalty programme. New members join when they register. */
export const joinLoyalty: Handler = (call) => {
  requireToken(call);
  const member = requireCredentials(call, call.body.Username, call.body.Password);
  member.profile.loyaltyCustomer = true;
  giveWelcomeCoins(member, call);
  return { CrmId: member.id };
};

const openGuestSession = ({ shop }: Call): TokenReply => shop.sessions.open();

/** The ways to get a token. India's app calls them "credentials", "refresh" and "guest". */
const grants = new Map<unknown, (call: Call) => TokenReply>([
  ['password', signIn],
  ['credentials', signIn],
  ['refresh_token', renewSession],
  ['refresh', renewSession],
  ['client_credentials', openGuestSession],
  ['guest', openGuestSession],
]);

export const issueToken: Handler = (call) => {
  const { body, headers } = call;
  if (!isAppClient(body) && !isAppClient(headers)) throw new Refusal(401, { error: 'invalid_client' });
  const grant = grants.get(body.grant_type ?? body.type);
  if (!grant) throw grantRefusal('unsupported_grant_type', 'Unsupported grant type');
  return grant(call);
};

function addNewMember(call: Call): Member {
  const { body, headers, params, shop } = call;
  requireFields(body, ['uid', 'password', 'firstName', ...(headers.region === 'vka' ? [] : ['lastName'])]);
  const uid = String(body.uid);
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(uid)) throw refusal('ValidationError', 'register.email.invalid');
  if (shop.members.find(uid)) throw new Refusal(400, { ErrorCode: 50025 });
  const password = String(body.password);
  if (password.length < 8) throw refusal('PasswordPolicyViolationError', 'The password is too short');
  const code = countryOf(params.site);
  const member = createMemberRecord({
    uid,
    password,
    firstName: '',
    lastName: '',
    ...countryFields(code),
    loyaltyCustomer: body.loyalGeoFlag === true || body.AlldayLoyaltyRequired === true,
    loyaltyProfile: { LoyaltyZoneCode: countries[code].isocode3 },
  });
  changeProfile(member, body);
  if (isEuropean(code)) giveWelcomeCoins(member, call);
  shop.members.add(member);
  return member;
}

/** Creates an account, and signs the new member in. */
export const register: Handler = (call): RegistrationReply => {
  requireAppHeaders(call);
  const member = addNewMember(call);
  const { customerId: _, ...auth } = call.shop.sessions.open(member);
  return { auth, customerId: member.id, uid: member.profile.uid };
};

/** India's app registers with a guest's token, and signs in afterwards. */
export const registerInIndia: Handler = (call) => {
  if (!isAppClient(call.headers)) throw new Refusal(401, { error: 'invalid_client' });
  requireSession(call, call.headers.user_token);
  const { id, profile } = addNewMember(call);
  if (typeof call.body.birthday === 'string') profile.dob = call.body.birthday;
  return { customerId: id, uid: profile.uid };
};
