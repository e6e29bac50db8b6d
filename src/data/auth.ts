import { getGlobalProperties } from '@/core/analytics';
import { sendEvent } from '@/core/analytics/send';
import type { VellsClient } from '@/core/client';
import type { Country, Language } from '@/core/countries';
import { ignore } from '@/core/ignore';
import type { CancelToken } from '@/platform/http';
import type { RegistrationReply, TokenReply } from '@/records/token';
import { ResponsysAuthApiFactory } from './mailing';
import { combineFactories, getErrors, operation, publicHeaders } from './operation';
import { outcomeUnknown } from './outcome';
import { type Credentials, passwordGrant } from './passwordGrant';
import { saveCountryToLocalStorage, saveLanguageToLocalStorage } from './savedLocale';
import { guestLoginApiFactory, logoutApiFactory, renewAccessApiFactory, startSession } from './session';

async function startMemberSession(
  client: VellsClient,
  uid: string,
  { access_token, refresh_token }: RegistrationReply['auth'],
) {
  await startSession(client, uid, { access_token, refresh_token });
  ResponsysAuthApiFactory(client)().catch(ignore);
}

export const loginApiFactory = operation<[credentials: Credentials, cancelToken?: CancelToken], TokenReply>({
  ...passwordGrant,
  reloginOnUnauthorized: false,
  read: async (reply, client, { username }) => {
    if (!reply.CrmId) await startMemberSession(client, username.toLowerCase(), reply);
    return reply;
  },
});

export type NewAccount = {
  username: string;
  /** In the format "MM/YYYY". */
  birthday?: string;
  newPassword: string;
  firstName: string;
  lastName: string;
  optIn?: boolean;
  country: Pick<Country, 'isoCode' | 'zoneIdentifier'>;
  language: Pick<Language, 'isoCode'>;
};

function parseBirthday(birthday: string) {
  const [month, year] = birthday.split('/').map(Number);
  return { month, year };
}

type ChosenLocale = Pick<NewAccount, 'country' | 'language'>;

/** Switches the app to the country and language chosen in the form. */
async function switchLocale({ country, language }: ChosenLocale) {
  await saveCountryToLocalStorage(country.isoCode);
  await saveLanguageToLocalStorage(language.isoCode, country.isoCode);
}

export async function signInNewMember(
  client: VellsClient,
  { auth }: RegistrationReply,
  { username, ...place }: ChosenLocale & Pick<NewAccount, 'username'>,
) {
  await startMemberSession(client, username, auth);
  await switchLocale(place);
  const properties = { customer_loyalty_user: 'signed up', customer_loyalty_onboarded: 'N' };
  sendEvent('Account Created', { ...getGlobalProperties(), ...properties });
}

export const registerApiFactory = operation<[account: NewAccount, cancelToken?: CancelToken], RegistrationReply>({
  method: 'post',
  cancelToken: (_client, _account, cancelToken) => cancelToken,
  url: (client, { country }) => client.getAccountUrl(country.isoCode),
  query: (client, { country, language }) => ({ lang: client.formatLanguageCode(country.isoCode, language.isoCode) }),
  headers: publicHeaders,
  body: (client, { username, birthday, country, language, ...form }) => ({
    ...form,
    preferences: birthday ? { birth_date: parseBirthday(birthday) } : undefined,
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
  recoverLostAnswer: outcomeUnknown,
  read: async (reply, client, account) => {
    await signInNewMember(client, reply, account);
    return reply;
  },
});

export const authDataSourceFactory = combineFactories({
  login: loginApiFactory,
  logout: logoutApiFactory,
  register: registerApiFactory,
  renewAccess: renewAccessApiFactory,
  guestLogin: guestLoginApiFactory,
});
