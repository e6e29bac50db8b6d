import type { VellsClient } from '@/core/client';
import type { CancelToken } from '@/platform/http';
import type { TokenReply } from '@/records/token';
import { operation, withErrorHandler } from '../operation';
import { outcomeUnknown } from '../outcome';
import { clientCredentials, startSession } from '../session';

type Credentials = { username: string; password: string };

const fetchToken = operation<[grant: string, credentials?: Credentials, cancelToken?: CancelToken], TokenReply>({
  method: 'post',
  cancelToken: (_client, _grant, _credentials, cancelToken) => cancelToken,
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  headers: async (client) => ({ baseSiteId: client.getBaseSiteID(), ...clientCredentials(client) }),
  body: (_client, grant_type, { username, password } = { username: '', password: '' }) => ({
    grant_type,
    username,
    password,
  }),
  allowedStatuses: [200],
  hasKeys: ['access_token'],
  reloginOnUnauthorized: false,
});

export const loginMerakApiFactory =
  (client: VellsClient) => async (credentials: Credentials, cancelToken?: CancelToken) => {
    const reply = await fetchToken(client)('credentials', credentials, cancelToken);
    await startSession(client, credentials.username, { ...reply, customerId: reply.customerId ?? '' });
    return reply;
  };

export type NewIndianAccount = {
  username: string;
  newPassword: string;
  firstName: string;
  lastName: string;
  birthday?: string;
  phone?: string;
  optIn?: boolean;
};

type Registration = { customerId: string; uid?: string };

/** Creates the account with a guest token that is fetched only for this request and is not stored. */
const createAccount = operation<
  [guestToken: string, account: NewIndianAccount, cancelToken?: CancelToken],
  Registration
>({
  method: 'post',
  cancelToken: (_client, _token, _account, cancelToken) => cancelToken,
  url: (client) => `${client.getVellUrl()}/users`,
  headers: async (client, user_token) => ({ ...clientCredentials(client), user_token }),
  body: (_client, _token, { username, newPassword, ...form }) => ({
    ...form,
    uid: username,
    emailSource: username,
    vellID: username,
    password: newPassword,
    personalizedOffer: true,
    publishResponsysEvent: true,
    titleCode: 'MR',
    c_addToEmailList: true,
    c_addToSmsList: true,
    c_termsAndConditions: true,
  }),
  allowedStatuses: [200],
  hasKeys: ['customerId'],
  reloginOnUnauthorized: false,
  recoverLostAnswer: outcomeUnknown,
});

/** Creates the account, and signs the new member in. */
export const registerMerakApiFactory = (client: VellsClient) =>
  withErrorHandler(async (account: NewIndianAccount, cancelToken?: CancelToken) => {
    const { username, newPassword: password } = account;
    const { access_token } = await fetchToken(client)('guest', undefined, cancelToken);
    const member = await createAccount(client)(access_token, account, cancelToken);
    await loginMerakApiFactory(client)({ username, password }, cancelToken);
    return member;
  }, client);
