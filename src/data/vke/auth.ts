import type { VellsClient } from '@/core/client';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { User } from '@/core/user';
import { trKeys } from '@/i18n';
import type { CancelToken } from '@/platform/http';
import type { RegistrationReply } from '@/records/token';
import { loginApiFactory, type NewAccount, signInNewMember } from '../auth';
import { combineFactories, getErrors, operation, publicHeaders, withErrorHandler } from '../operation';
import { passwordGrant } from '../passwordGrant';
import { sendRequest } from '../request';
import { guestLoginApiFactory, logoutApiFactory, renewAccessApiFactory } from '../session';
import { fetchUserApiFactory, saveUserApiFactory } from '../user';

export type NewEuropeanAccount = Omit<NewAccount, 'birthday' | 'language'> & {
  /** In the format "DD/MM/YYYY". */
  birthday?: string;
  /** A translation key and not the chosen text, because the form's language may change after the choice. */
  gender: string;
  loyaltyRequired?: boolean;
  language: { isoCode: string; name: string };
};

function toGenderCode(gender: string) {
  if (gender === trKeys.Form.MALE) return 'MALE';
  return gender === trKeys.Form.FEMALE ? 'FEMALE' : 'PREFER_NOT_SAY';
}

const toBirthDate = (birthday: string) => `${birthday.split('/').reverse().join('-')}T00:00:00+00:00`;

/** The registration treats Czech as English, so this function saves the real language in the new account. */
async function saveCzechLanguage(
  client: VellsClient,
  customerId: string,
  { isoCode, name }: NewEuropeanAccount['language'],
) {
  if (isoCode.toUpperCase() !== 'CS') return {};
  const language = { active: true, isocode: 'cs', name, nativeName: 'Čeština' };
  User.setUser({ customerId });
  await saveUserApiFactory(client)({ language }).catch(ignore);
  return { language };
}

const createAccount = operation<[account: NewEuropeanAccount, cancelToken?: CancelToken], RegistrationReply>({
  method: 'post',
  cancelToken: (_client, _account, cancelToken) => cancelToken,
  url: (client, { country }) => client.getAccountUrl(country.isoCode),
  query: (client, { country, language, loyaltyRequired }) => ({
    lang: client.formatLanguageCode(country.isoCode, language.isoCode),
    loyaltySystem: client.getGlobalGoldLoopLoyaltySystem() && loyaltyRequired ? 'goldloop' : undefined,
  }),
  headers: publicHeaders,
  body: (_client, { username, newPassword, firstName, lastName, birthday, gender, country, language, ...choices }) => ({
    application: 'APP',
    personalizedOffer: false,
    publishResponsysEvent: true,
    uid: username.toLowerCase(),
    password: newPassword,
    firstName,
    lastName,
    dob: birthday ? toBirthDate(birthday) : undefined,
    gender: toGenderCode(gender),
    ZoneCode: country.zoneIdentifier,
    language: `${language.isoCode.toLowerCase()}_${country.isoCode.toUpperCase()}`,
    AlldayLoyaltyRequired: Boolean(choices.loyaltyRequired),
    country: { isocode: country.isoCode },
    optIn: Boolean(choices.optIn),
  }),
  allowedStatuses: [200],
  hasErrors: getErrors,
  hasKeys: ['auth'],
  reloginOnUnauthorized: false,
});

/**
 * Finds out whether the account was created although the registration failed. An overloaded service (503) may have
 * created it, so this function tries to sign in. After other lost answers, the outcome stays unknown.
 */
async function findRegistration(
  client: VellsClient,
  failure: VellsException,
  { username, newPassword: password }: NewEuropeanAccount,
  cancelToken?: CancelToken,
): Promise<RegistrationReply> {
  if (failure.responseStatus !== 503)
    throw isAnswerLost(failure)
      ? createAndLogVellsError({ devNote: failure.name, errorType: 'OutcomeUnknown' })
      : failure;
  const auth = await sendRequest(client, passwordGrant, { username, password }, cancelToken).catch(() => undefined);
  // The shopper has not asked for this sign-in. So if it fails, the shopper sees the error of the registration.
  if (!auth || auth.CrmId) throw failure;
  return { auth, customerId: auth.customerId ?? '', uid: username };
}

const registerApiFactory = (client: VellsClient) =>
  withErrorHandler(async (account: NewEuropeanAccount, cancelToken?: CancelToken): Promise<RegistrationReply> => {
    const reply = await createAccount(client)(account, cancelToken).catch((failure: VellsException) =>
      findRegistration(client, failure, account, cancelToken),
    );
    await signInNewMember(client, reply, account);
    // After an overload, the reply comes from the sign-in, which may lack the customer's id.
    const { customerId } = reply.customerId ? reply : await fetchUserApiFactory(client)().catch(() => reply);
    return { ...reply, customerId, ...(await saveCzechLanguage(client, customerId, account.language)) };
  }, client);

/** Merges the loyalty account with the shop account. */
const mergeLoyaltyAccountFactory = operation<[member: { username: string; password: string }], { CrmId: string }, void>(
  {
    method: 'post',
    url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/login`,
    headers: (client) => client.userRequestHeaders(),
    body: (_client, { username, password }) => ({
      Username: username.toLowerCase(),
      Password: password,
      MergeAccount: true,
    }),
    allowedStatuses: [200],
    hasErrors: getErrors,
    hasKeys: ['CrmId'],
    reloginOnUnauthorized: false,
    read: ignore,
  },
);

export const authDataSourceFactory = combineFactories({
  login: loginApiFactory,
  logout: logoutApiFactory,
  register: registerApiFactory,
  renewAccess: renewAccessApiFactory,
  guestLogin: guestLoginApiFactory,
  mergeLoyaltyAccount: mergeLoyaltyAccountFactory,
});
