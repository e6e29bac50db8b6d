import { getGlobalProperties } from '@/core/analytics';
import { tellPlainly } from '@/core/analytics/send';
import type { VellsClient } from '@/core/client';
import type { Country, Language } from '@/core/countries';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import type { CancelToken } from '@/platform/http';
import type { RegistrationReply, TokenReply } from '@/records/token';
import type { User as Member } from '@/records/user';
import { ResponsysAuthApiFactory } from './mailing';
import { getErrors, group, operation, publicHeaders } from './operation';
import { saveCountryToLocalStorage, saveLanguageToLocalStorage } from './savedLocale';
import {
  clientCredentials,
  guestLoginApiFactory,
  logoutApiFactory,
  renewAccessApiFactory,
  startSession,
} from './session';
import { fetchUserApiFactory } from './user';

async function signIn(client: VellsClient, uid: string, { access_token, refresh_token }: RegistrationReply['auth']) {
  await startSession(client, uid, { access_token, refresh_token });
  ResponsysAuthApiFactory(client)().catch(ignore);
}

export type Credentials = {
  username: string;
  password: string;
  loyaltyRequired?: boolean;
  mergeToEcom?: boolean;
  crmId?: string;
  etoToken?: string;
};

/** A reply with a `CrmId` is a refusal: nobody is signed in then. */
export const loginApiFactory = operation<[credentials: Credentials, cancelToken?: CancelToken], TokenReply>({
  method: 'post',
  cancelToken: (_client, _credentials, cancelToken) => cancelToken,
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  query: () => ({ loyaltySystem: 'goldloop' }),
  headers: publicHeaders,
  body: (client, { username, password, loyaltyRequired, mergeToEcom, crmId, etoToken }) => ({
    username: username.toLowerCase(),
    password,
    ...clientCredentials(client),
    grant_type: 'password',
    AlldaymergeRequired: loyaltyRequired?.toString(),
    mergeToEcom: mergeToEcom?.toString(),
    crmId,
    etoToken,
  }),
  allowedStatuses: [200],
  hasErrors: (reply) => getErrors(reply).concat(reply.CrmId || reply.access_token ? [] : 'no token'),
  reloginOnUnauthorized: false,
  read: async (reply, client, { username }) => {
    if (!reply.CrmId) await signIn(client, username.toLowerCase(), reply);
    return reply;
  },
});

export type NewAccount = {
  username: string;
  /** "MM/YYYY" */
  birthday?: string;
  newPassword: string;
  firstName: string;
  lastName: string;
  optIn?: boolean;
  country: Pick<Country, 'isoCode' | 'zoneIdentifier'>;
  language: Pick<Language, 'isoCode'>;
};

function birthDate(birthday: string) {
  const [month, year] = birthday.split('/').map(Number);
  return { month, year };
}

type Place = Pick<NewAccount, 'country' | 'language'>;

/** The app follows the country and the language of the form. */
async function follow({ country, language }: Place) {
  await saveCountryToLocalStorage(country.isoCode);
  await saveLanguageToLocalStorage(language.isoCode, country.isoCode);
}

/** A new member is signed in. */
export async function startMembership(
  client: VellsClient,
  { auth }: RegistrationReply,
  { username, ...place }: Place & Pick<NewAccount, 'username'>,
) {
  await signIn(client, username, auth);
  await follow(place);
  const properties = { customer_loyalty_user: 'signed up', customer_loyalty_onboarded: 'N' };
  tellPlainly('Account Created', { ...getGlobalProperties(), ...properties });
}

export type Joined = Pick<Member, 'customerId' | 'uid'>;

export const isTaken = ({ errorType }: VellsException) =>
  errorType === 'DuplicateUsername' || errorType === 'AccountWasCreated';

/** Into an account that was opened although the answer did not say so. */
export async function enterAccount(
  client: VellsClient,
  { username, newPassword: password, ...place }: Place & Pick<NewAccount, 'username' | 'newPassword'>,
  refusal: unknown,
  cancelToken?: CancelToken,
): Promise<Joined> {
  const { CrmId, customerId = '' } = await loginApiFactory(client)({ username, password }, cancelToken);
  // The address is known to the members' programme alone, so there is no account.
  if (CrmId) throw refusal;
  await follow(place);
  // Signed in is signed in, though the record cannot be read yet.
  return fetchUserApiFactory(client)().catch(() => ({ customerId, uid: username }));
}

const createAccount = operation<[account: NewAccount, cancelToken?: CancelToken], RegistrationReply>({
  method: 'post',
  cancelToken: (_client, _account, cancelToken) => cancelToken,
  url: (client, { country }) => client.getAccountUrl(country.isoCode),
  query: (client, { country, language }) => ({ lang: client.formatLanguageCode(country.isoCode, language.isoCode) }),
  headers: publicHeaders,
  body: (client, { username, birthday, country, language, ...form }) => ({
    ...form,
    preferences: birthday ? { birth_date: birthDate(birthday) } : undefined,
    uid: username,
    personalizedOffer: false,
    application: 'APP',
    loyalGeoFlag: client.getLoyaltySystem() !== 'NOT_APPLICABLE',
    ZoneCode: country.zoneIdentifier,
    language: `${language.isoCode.toLowerCase()}_${country.isoCode.toUpperCase()}`,
    country: { isocode: country.isoCode },
    password: form.newPassword,
  }),
  allowedStatuses: [200],
  hasErrors: getErrors,
  reloginOnUnauthorized: false,
  hasKeys: ['auth'],
  read: async (reply, client, account) => {
    await startMembership(client, reply, account);
    return reply;
  },
});

/** With `mayExist`, an address that is taken is taken by the same person: the answer to an earlier try got lost. */
export const registerApiFactory =
  (client: VellsClient) =>
  (account: NewAccount, cancelToken?: CancelToken, mayExist = false): Promise<Joined> =>
    createAccount(client)(account, cancelToken).catch((error: VellsException) => {
      if (!mayExist || !isTaken(error)) throw error;
      return enterAccount(client, account, error, cancelToken);
    });

export const authDataSourceFactory = group({
  login: loginApiFactory,
  logout: logoutApiFactory,
  register: registerApiFactory,
  renewAccess: renewAccessApiFactory,
  guestLogin: guestLoginApiFactory,
});
