import { getGlobalProperties } from '@/core/analytics';
import { trackLogout } from '@/core/analytics/account';
import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { NavigationService } from '@/core/navigation';
import { onPersonChanged } from '@/core/person';
import { errorType, showLoginModal } from './loginModal';
import { guestLoginApiFactory, logoutApiFactory, renewAccessApiFactory } from './session';

export const getAccessToken = (client: VellsClient) =>
  client.hasHybrisAuthInfo() ? client.getHybrisAccessToken() : undefined;

async function askToSignIn(client: VellsClient) {
  const expired = getAccessToken(client);
  const uid = expired && client.getUid();
  if (uid) void trackLogout(uid, { token_expired: 1 }, { ...getGlobalProperties(), action_detail: 'expired token' });
  if (['IntroScreen', 'UpgradeScreen'].includes(NavigationService.currentScreen)) return;
  try {
    await showLoginModal();
  } catch (failure) {
    const error = createAndLogVellsError({ devNote: 'Renew token', error: failure });
    if (error.errorType === errorType) {
      // The sign-in may have succeeded while the login screen was closing. Then the member stays signed in.
      if (getAccessToken(client) !== expired) return;
      // `true` restarts the app, because the screens still show the member's data.
      await logoutApiFactory(client)(true);
    }
    throw error;
  }
}

/** True if no member is signed in, and the app does not require shoppers to sign in. */
export const mayShopAsGuest = async (client: VellsClient) =>
  client.isGuestUser() && appGateIsCheckout() && !(await credentialStore.getRefreshToken());

/** Guests have no refresh token: they get a new guest token, and are not asked to sign in if that fails. */
async function requestToken(client: VellsClient) {
  await ((await mayShopAsGuest(client)) ? guestLoginApiFactory : renewAccessApiFactory)(client)();
}

/**
 * True if the token service itself refuses the refresh token, or if there is none. Answers of firewalls and gateways on
 * the way, such as 403 or 429, must not end the session.
 */
const isSessionRefused = (error: VellsException) =>
  error.errorType === 'InvalidHybrisTokenLocal' ||
  (!isAnswerLost(error) && [200, 400, 401].includes(error.responseStatus ?? 0));

let runningRenewal: Promise<void> | undefined;
// The next person must not wait for the previous person's token renewal.
onPersonChanged(() => {
  runningRenewal = undefined;
});

/**
 * Fetches a new access token, and asks the shopper to sign in if the session is over. Rejects if the shopper cancels
 * the sign-in. Concurrent calls share one renewal.
 */
export function renewToken(client: VellsClient): Promise<void> {
  const expired = getAccessToken(client);
  runningRenewal ??= requestToken(client)
    // After a lost answer, the renewal is retried at once: the service may have replaced the refresh token, and may
    // accept the old one only for a moment.
    .catch((error) => {
      if (!isAnswerLost(error)) throw error;
      return requestToken(client);
    })
    // `runningRenewal` is reset before the login screen opens, so that requests from that screen can renew their token,
    // too.
    .finally(() => {
      runningRenewal = undefined;
    })
    .catch(async (error) => {
      if (!isSessionRefused(error)) throw error;
      // If the shopper has signed in or out in the meantime, the old session no longer matters.
      if (getAccessToken(client) !== expired) return undefined;
      if (await mayShopAsGuest(client)) throw error;
      return askToSignIn(client);
    });
  return runningRenewal;
}
