import { getPublicRequestHeaders, VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { setCurrentMember } from '@/core/person';
import { runtime } from '@/core/runtime';
import { createQueue } from '@/core/waiting';
import { edition } from '@/env';
import type { TokenReply } from '@/records/token';
import { getErrors, publicHeaders, type Request, sendRequest } from './request';

export const clientCredentials = ({ apiConfig }: VellsClient) => ({
  client_id: apiConfig.authTokenClientId,
  client_secret: apiConfig.authClientSecret,
});

/**
 * Resolves to true if no member is signed in. A member whose token could not be renewed at start-up still counts as
 * signed in, because the next request renews the token.
 */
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
  // Short, because every request that needs the token waits for this one.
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
 * The session is stored in several places. Changes run one at a time, so that a race cannot mix two members' tokens or
 * sign a member in again after a log-out.
 */
const queueSessionChange = createQueue();

type Tokens = Pick<TokenReply, 'access_token' | 'refresh_token' | 'customerId'>;

/**
 * Makes the stored member the current one. If the session expired before the app started, there is no current member
 * yet, and the app would not notice that another member signs in.
 */
async function restoreCurrentMember() {
  const uid = await credentialStore.getUsername();
  if (uid) setCurrentMember(uid);
}

export const startSession = (
  client: VellsClient,
  uid: string,
  { access_token, refresh_token = '', customerId }: Tokens,
) =>
  queueSessionChange(async () => {
    await restoreCurrentMember();
    if (customerId !== undefined) await credentialStore.setCustomerId(customerId);
    await credentialStore.setUsername(uid);
    await credentialStore.setRefreshToken(refresh_token);
    await client.setHybrisAuthInfo({ accessToken: access_token, uid, guestMode: false });
  });

// These functions fetch tokens. They cannot be operations, because operations call them when a token has expired.

export const renewAccessApiFactory = (client: VellsClient) => async () => {
  const refreshToken = await credentialStore.getRefreshToken();
  if (!refreshToken) {
    const devNote = 'No refresh token while trying to renew access token';
    throw createAndLogVellsError({ devNote, errorType: 'InvalidHybrisTokenLocal' });
  }
  const { access_token, refresh_token } = await sendRequest(client, refreshGrant, refreshToken);
  await queueSessionChange(async () => {
    // If the member has signed in again or logged out in the meantime, this token is outdated.
    if ((await credentialStore.getRefreshToken()) !== refreshToken) return;
    await credentialStore.setRefreshToken(refresh_token);
    await client.setHybrisAuthInfoUidFromStorage(access_token);
  });
};

/** Starts a guest session. A stored refresh token is kept, because it may belong to a member who comes back later. */
export const guestLoginApiFactory = (client: VellsClient) => async () => {
  const wasGuest = client.isGuestUser();
  const reply = await sendRequest(client, guestGrant);
  const hasSignedIn = wasGuest && !client.isGuestUser();
  if (!hasSignedIn) await client.setHybrisAuthInfo({ accessToken: reply.access_token, guestMode: true });
  return reply;
};

export const logoutApiFactory = (client: VellsClient) => async (restart: boolean) => {
  await queueSessionChange(async () => {
    await restoreCurrentMember();
    await credentialStore.removeOnLogout().catch(ignore);
    // This must be the last step, because it makes the screens load their data again. If other steps followed, the
    // screens would send their requests before the app restarts.
    client.removeHybrisAuthInfo();
  });
  if (restart) await runtime.hardRestart().catch(ignore);
};
