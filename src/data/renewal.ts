import { flushAndResetAnalytics, getGlobalProperties, identifyWithEvent, trackWithEvent } from '@/core/analytics';
import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError, type VellsErrorType } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { NavigationService, navDismissAll, navShowModal } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { errorType, showLoginModal } from './loginModal';
import { guestLoginApiFactory, logoutApiFactory, renewAccessApiFactory } from './session';

const ignore = () => {};

export const connectionFailures: VellsErrorType[] = ['NetworkError', 'NetworkErrorNoReport', 'RequestTimeout'];

async function reportExpiry(uid: string) {
  await identifyWithEvent(uid, { token_expired: 1 });
  await trackWithEvent('Logout', { ...getGlobalProperties(), action_detail: 'expired token' });
  await flushAndResetAnalytics();
}

const showWhereToStart = () =>
  appGateIsCheckout()
    ? navDismissAll()
    : navShowModal({
        name: 'IntroScreen',
        passProps: { onLoggedIn: runtime.onLaunch },
        options: { animations: { showModal: { enabled: false } } },
      });

async function signInAnew(client: VellsClient) {
  const uid = client.hasHybrisAuthInfo() && client.getUid();
  if (uid) reportExpiry(uid).catch(ignore);
  if (['IntroScreen', 'UpgradeScreen'].includes(NavigationService.currentScreen)) return;
  try {
    await showLoginModal();
  } catch (failure) {
    const error = createAndLogVellsError({ devNote: 'Renew token', error: failure });
    if (error.errorType === errorType) {
      await logoutApiFactory(client)(false);
      showWhereToStart().catch(ignore);
    }
    throw error;
  }
}

/** Guests have nothing to renew: where they may shop, they get a new token without being asked to sign in. */
async function takeToken(client: VellsClient) {
  const isGuest = client.isGuestUser() && appGateIsCheckout() && !(await credentialStore.getRefreshToken());
  await (isGuest ? guestLoginApiFactory : renewAccessApiFactory)(client)();
}

let renewal: Promise<void> | undefined;

/** Everybody whose token has expired waits for the same renewal. It fails when the person gives up signing in. */
export function renewToken(client: VellsClient): Promise<void> {
  renewal ??= takeToken(client)
    // Free before a login modal shows, so that what the modal asks for can be renewed too.
    .finally(() => {
      renewal = undefined;
    })
    .catch((error) => {
      // Without a connection nobody has said that the session is over.
      if (connectionFailures.includes(error.errorType)) throw error;
      return signInAnew(client);
    });
  return renewal;
}
