import { getPublicRequestHeaders, type VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { User } from '@/core/user';
import { env, isMerak, webAddress } from '@/env';
import type { TokenReply } from '@/records/token';
import { ResponsysAuthApiFactory } from './mailing';
import { combineFactories, getErrors, operation, publicHeaders } from './operation';
import { outcomeUnknown } from './outcome';
import { mayShopAsGuest } from './renewal';
import { clientCredentials } from './session';

/** Fetches a token for password requests, which shoppers must be able to send without signing in. */
const fetchToken = operation<[username?: string], TokenReply, string>({
  method: 'post',
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  headers: getPublicRequestHeaders,
  body: (client, username = '') =>
    isMerak
      ? { type: 'guest', username, password: '' }
      : { ...clientCredentials(client), grant_type: 'client_credentials' },
  allowedStatuses: [200],
  hasErrors: getErrors,
  read: ({ access_token }) => access_token,
  hasKeys: ['access_token'],
});

async function createPasswordRequestHeaders(client: VellsClient, user_token: string) {
  const { baseSiteId: _, ...headers } = await getPublicRequestHeaders(client);
  return { ...headers, user_token, ...(!isMerak && { token_type: 'hybris' }) };
}

const getPasswordUrl = (client: VellsClient) => `${isMerak ? client.getAmaUrl() : client.getHybrisUrl()}/login/pw`;

/** The link in the reset e-mail. It opens the app, or the web shop if the app is not installed. */
function createResetLink(client: VellsClient) {
  const { mainSite } = env.app.webPages;
  const page = `${mainSite}/${client.getAppCountry()}/${client.getLanguageCode()}/?resetPassword=true`;
  return `${webAddress(client.apiConfig.branchioLink)}/?$desktop_url=${page}&$deeplink_path=vell://app/pwreset`;
}

const requestResetEmail = operation<[email: string, accessToken: string], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => `${getPasswordUrl(client)}/request`,
  query: (client) => (isMerak ? {} : { lang: client.getLanguageCode() }),
  headers: (client, _email, accessToken) => createPasswordRequestHeaders(client, accessToken),
  body: (client, email) => (isMerak ? { email } : { email, passwordResetUrl: createResetLink(client) }),
  allowedStatuses: [200],
  hasErrors: getErrors,
});

/** `token` comes from the link in the reset e-mail. */
export type NewPassword = { password: string; checkPassword: string; token: string };

const setPassword = operation<[change: NewPassword, accessToken: string], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => `${getPasswordUrl(client)}/change`,
  headers: (client, _change, accessToken) => createPasswordRequestHeaders(client, accessToken),
  body: (_client, { password, checkPassword, token }) => ({
    login: User.getEmail(),
    pwd: password,
    checkPwd: checkPassword,
    token,
  }),
  recoverLostAnswer: outcomeUnknown,
  allowedStatuses: [200],
  hasErrors: getErrors,
});

const resetUserPasswordApiFactory =
  (client: VellsClient) =>
  async ({ email = '' }: { email?: string }) => {
    // The member's own token cannot be used: this e-mail is for members who cannot sign in, so the session may be over.
    const accessToken = await fetchToken(client)(email);
    const reply = await requestResetEmail(client)(email, accessToken);
    // If there is no session, the app keeps using this token. Where shoppers need not sign in, it must be marked as a
    // guest's token, or the screen that requested the e-mail would log out and restart the app.
    if (!client.hasHybrisAuthInfo())
      await client.setHybrisAuthInfo({ accessToken, guestMode: await mayShopAsGuest(client) });
    // India stores e-mail preferences in the member record, so its edition needs no mailing token.
    if (!isMerak) ResponsysAuthApiFactory(client)().catch(ignore);
    return reply;
  };

const changeUserPasswordApiFactory = (client: VellsClient) => async (change: NewPassword) => {
  const accessToken = await fetchToken(client)(User.getEmail());
  return setPassword(client)(change, accessToken);
};

export const resetPasswordApiFactory = operation<[member: { email: string }], unknown, void>({
  method: 'get',
  expects: 'anything',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/resetpasswordtoken`,
  query: (_client, { email }) => ({ email }),
  headers: publicHeaders,
  allowedStatuses: [200],
  read: ignore,
});

export type PasswordChangeByCode = { email: string; temporaryCode: string; newPassword: string };

export const changePasswordApiFactory = operation<[change: PasswordChangeByCode], unknown>({
  method: 'post',
  expects: 'anything',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/resetpassword`,
  headers: publicHeaders,
  body: (_client, { email, temporaryCode, newPassword }) => ({ email, newPassword, token: temporaryCode }),
  allowedStatuses: [200],
  hasErrors: getErrors,
});

export const resetPasswordDataSourceFactory = combineFactories({
  fetchTemporaryCode: resetPasswordApiFactory,
  changePassword: changePasswordApiFactory,
  resetUserPassword: resetUserPasswordApiFactory,
  changeUserPassword: changeUserPasswordApiFactory,
});
