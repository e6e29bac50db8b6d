import { getPublicRequestHeaders, VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { noticePerson } from '@/core/person';
import { runtime } from '@/core/runtime';
import { inTurn } from '@/core/waiting';
import { edition } from '@/env';
import type { TokenReply } from '@/records/token';
import { getErrors, publicHeaders, type Request, send } from './request';

export const clientCredentials = ({ apiConfig }: VellsClient) => ({
  client_id: apiConfig.authTokenClientId,
  client_secret: apiConfig.authClientSecret,
});

/** A member whose token could not be renewed at the start is still one: what is asked for him renews it. */
export const isGuest = async (client = VellsClient.getInstance()) =>
  client.isGuestUser() && (client.hasHybrisAuthInfo() || !(await credentialStore.getRefreshToken()));

const refreshGrant: Request<[refreshToken: string], Required<Pick<TokenReply, 'access_token' | 'refresh_token'>>> = {
  method: 'post',
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  headers: getPublicRequestHeaders,
  body: (client, refresh_token) => ({
    refresh_token,
    ...clientCredentials(client),
    grant_type: edition().getGrantType,
  }),
  hasKeys: ['refresh_token', 'access_token'],
  // Everything that needs the token waits for it.
  timeout: 15_000,
};

const guestGrant: Request<[], TokenReply> = {
  method: 'post',
  url: ({ apiConfig }) => apiConfig.authTokenUrl,
  headers: publicHeaders,
  body: (client) => ({ ...clientCredentials(client), grant_type: 'client_credentials' }),
  allowedStatuses: [200],
  hasErrors: getErrors,
  hasKeys: ['access_token'],
};

/**
 * Who is signed in stands in several places. Each change of them waits for the one before it, so that nobody gets
 * another's token, and who has signed out stays out.
 */
const changeSession = inTurn();

type Tokens = Pick<TokenReply, 'access_token' | 'refresh_token' | 'customerId'>;

/** The last member counts even if this run of the app has not heard from him, as his session was over before. */
async function noticeLastMember() {
  const uid = await credentialStore.getUsername();
  if (uid) noticePerson(uid);
}

export const startSession = (
  client: VellsClient,
  uid: string,
  { access_token, refresh_token = '', customerId }: Tokens,
) =>
  changeSession(async () => {
    await noticeLastMember();
    if (customerId !== undefined) await credentialStore.setCustomerId(customerId);
    await credentialStore.setUsername(uid);
    await credentialStore.setRefreshToken(refresh_token);
    await client.setHybrisAuthInfo({ accessToken: access_token, uid, guestMode: false });
  });

// Renewing a token calls these, so they cannot be rows that renew it.

export const renewAccessApiFactory = (client: VellsClient) => async () => {
  const refreshToken = await credentialStore.getRefreshToken();
  if (!refreshToken) {
    const devNote = 'No refresh token while trying to renew access token';
    throw createAndLogVellsError({ devNote, errorType: 'InvalidHybrisTokenLocal' });
  }
  const { access_token, refresh_token } = await send(client, refreshGrant, refreshToken);
  await changeSession(async () => {
    // Whoever has signed in or out meanwhile meant it.
    if ((await credentialStore.getRefreshToken()) !== refreshToken) return;
    await credentialStore.setRefreshToken(refresh_token);
    await client.setHybrisAuthInfoUidFromStorage(access_token);
  });
};

/** A stored refresh token stays: it may belong to a member who has yet to come back. */
export const guestLoginApiFactory = (client: VellsClient) => async () => {
  const wasGuest = client.isGuestUser();
  const reply = await send(client, guestGrant);
  const hasSignedIn = wasGuest && !client.isGuestUser();
  if (!hasSignedIn) await client.setHybrisAuthInfo({ accessToken: reply.access_token, guestMode: true });
  return reply;
};

export const logoutApiFactory = (client: VellsClient) => async (restart: boolean) => {
  await changeSession(async () => {
    await noticeLastMember();
    await credentialStore.removeOnLogout().catch(ignore);
    // Last: the screens ask anew for whoever comes next, and must not do so before the app starts anew.
    client.removeHybrisAuthInfo();
  });
  if (restart) await runtime.hardRestart().catch(ignore);
};
