import { getPublicRequestHeaders, getUserRequestHeaders, type VellsClient } from '@/core/client';
import { User } from '@/core/user';
import { isMerak, webAddress } from '@/env';
import type { TokenReply } from '@/records/token';
import { ResponsysAuthApiFactory } from './mailing';
import { getErrors, group, operation, publicHeaders } from './operation';
import { clientCredentials } from './session';

const ignore = () => {};

/** A token for people who cannot sign in. They do not count as guests with it. */
const takeToken = operation<[username?: string], TokenReply, void>({
  method: 'post',
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  headers: getPublicRequestHeaders,
  body: (client, username = '') =>
    isMerak
      ? { type: 'guest', username, password: '' }
      : { ...clientCredentials(client), grant_type: 'client_credentials' },
  allowedStatuses: [200],
  hasErrors: getErrors,
  read: ({ access_token }, client) => client.setHybrisAuthInfo({ accessToken: access_token, guestMode: false }),
});

const passwords = (client: VellsClient) => `${isMerak ? client.getAmaUrl() : client.getHybrisUrl()}/login/pw`;

/** The link in the letter: it leads into the app, and to the web shop where there is none. */
function resetLink(client: VellsClient) {
  const { vellsBaseDomain, branchioLink } = client.apiConfig;
  const page = `${vellsBaseDomain}/${client.getAppCountry()}/${client.getLanguageCode()}/?resetPassword=true`;
  return `${webAddress(branchioLink)}/?$desktop_url=${page}&$deeplink_path=vell://app/pwreset`;
}

const requestLetter = operation<[email: string], unknown>({
  method: 'post',
  url: (client) => `${passwords(client)}/request`,
  query: (client) => (isMerak ? {} : { lang: client.getLanguageCode() }),
  headers: getUserRequestHeaders,
  body: (client, email) => (isMerak ? { email } : { email, passwordResetUrl: resetLink(client) }),
  allowedStatuses: [200],
  hasErrors: getErrors,
});

/** The token is the one in the letter. */
export type NewPassword = { password: string; checkPassword: string; token: string };

const setPassword = operation<[change: NewPassword], unknown>({
  method: 'post',
  url: (client) => `${passwords(client)}/change`,
  headers: getUserRequestHeaders,
  body: (_client, { password, checkPassword, token }) => ({
    login: User.getEmail(),
    pwd: password,
    checkPwd: checkPassword,
    token,
  }),
  allowedStatuses: [200],
  hasErrors: getErrors,
});

const resetUserPasswordApiFactory =
  (client: VellsClient) =>
  async ({ email = '' }: { email?: string }) => {
    if (!client.hasHybrisAuthInfo()) await takeToken(client)(email);
    const reply = await requestLetter(client)(email);
    await ResponsysAuthApiFactory(client)().catch(ignore);
    return reply;
  };

const changeUserPasswordApiFactory = (client: VellsClient) => async (change: NewPassword) => {
  await takeToken(client)(User.getEmail());
  const reply = await setPassword(client)(change);
  await ResponsysAuthApiFactory(client)().catch(ignore);
  return reply;
};

export const resetPasswordApiFactory = operation<[member: { email: string }], unknown, void>({
  method: 'get',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/resetpasswordtoken`,
  query: (_client, { email }) => ({ email }),
  headers: publicHeaders,
  allowedStatuses: [200],
  read: () => {},
});

export type TemporaryCode = { email: string; temporaryCode: string; newPassword: string };

export const changePasswordApiFactory = operation<[change: TemporaryCode], unknown>({
  method: 'post',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/resetpassword`,
  headers: publicHeaders,
  body: (_client, { email, temporaryCode, newPassword }) => ({ email, newPassword, token: temporaryCode }),
  allowedStatuses: [200],
  hasErrors: getErrors,
});

export const resetPasswordDataSourceFactory = group({
  fetchTemporaryCode: resetPasswordApiFactory,
  changePassword: changePasswordApiFactory,
  resetUserPassword: resetUserPasswordApiFactory,
  changeUserPassword: changeUserPasswordApiFactory,
});
