import { getGlobalProperties } from '@/core/analytics';
import { trackLogout } from '@/core/analytics/account';
import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError, isAnswerLost, type VellsException } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { NavigationService } from '@/core/navigation';
import { onPersonChanged } from '@/core/person';
import { tr, trKeys } from '@/i18n';
import { errorType, showLoginModal } from './loginModal';
import { guestLoginApiFactory, logoutApiFactory, renewAccessApiFactory } from './session';

export const accessToken = (client: VellsClient) =>
  client.hasHybrisAuthInfo() ? client.getHybrisAccessToken() : undefined;

async function signInAnew(client: VellsClient) {
  const expired = accessToken(client);
  const uid = expired && client.getUid();
  if (uid) void trackLogout(uid, { token_expired: 1 }, { ...getGlobalProperties(), action_detail: 'expired token' });
  if (['IntroScreen', 'UpgradeScreen'].includes(NavigationService.currentScreen)) return;
  // Who has been signed in until now did not ask for this page.
  const wasSignedIn = uid || (await credentialStore.getRefreshToken());
  try {
    await showLoginModal(wasSignedIn ? tr.string(trKeys.Error.INVALID_HYBRIS_TOKEN) : undefined);
  } catch (failure) {
    const error = createAndLogVellsError({ devNote: 'Renew token', error: failure });
    if (error.errorType === errorType) {
      // The sign-in may have gone through while the page was being closed.
      if (accessToken(client) !== expired) return;
      // The screens still show what was the member's.
      await logoutApiFactory(client)(true);
    }
    throw error;
  }
}

/** Nobody is signed in, and nobody has to be. */
export const mayShopAsGuest = async (client: VellsClient) =>
  client.isGuestUser() && appGateIsCheckout() && !(await credentialStore.getRefreshToken());

/** Guests have nothing to renew: they get a new token, and are not asked to sign in where even that is refused. */
async function takeToken(client: VellsClient) {
  await ((await mayShopAsGuest(client)) ? guestLoginApiFactory : renewAccessApiFactory)(client)();
}

/**
 * Who has been asked says no to the token, or there is none. What firewalls and gateways say on the way there, such as
 * 403 or 429, ends no session.
 */
const isRefused = (error: VellsException) =>
  error.errorType === 'InvalidHybrisTokenLocal' ||
  (!isAnswerLost(error) && [200, 400, 401].includes(error.responseStatus ?? 0));

let renewal: Promise<void> | undefined;
// It would give the next person nothing.
onPersonChanged(() => {
  renewal = undefined;
});

/** Everybody whose token has expired waits for the same renewal. It fails when the person gives up signing in. */
export function renewToken(client: VellsClient): Promise<void> {
  const expired = accessToken(client);
  renewal ??= takeToken(client)
    // At once: a refresh token may be good once, and is taken again only for a moment after an answer that got lost.
    .catch((error) => {
      if (!isAnswerLost(error)) throw error;
      return takeToken(client);
    })
    // Free before a login modal shows, so that what the modal asks for can be renewed too.
    .finally(() => {
      renewal = undefined;
    })
    .catch(async (error) => {
      if (!isRefused(error)) throw error;
      // Whoever has signed in or out meanwhile is not asked about the older session.
      if (accessToken(client) !== expired) return undefined;
      if (await mayShopAsGuest(client)) throw error;
      return signInAnew(client);
    });
  return renewal;
}
