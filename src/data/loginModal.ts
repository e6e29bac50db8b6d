import { getGlobalProperties, sanitize, segmentClient } from '@/core/analytics';
import { createAndLogVellsError, VellsErrorType } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { NavigationService, navPush, navShowModal, navShowPopover } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import type { Sub } from '@/platform/events';
import { navigation, type Props } from '@/platform/navigation';

/** Where a shopper was asked to sign in, as events name it. */
export const ScreenName = {
  DISCOVER: 'discover',
  FAVORITE: 'favorite',
  CART: 'cart',
  ACCOUNT: 'account',
  PDP: 'pdp',
} as const;
export type ScreenName = (typeof ScreenName)[keyof typeof ScreenName];

export const MODEMESSAGE = { LOGIN: 'Login Module Interaction', JOIN: 'Join Module Interaction' } as const;

export const errorType = VellsErrorType.UserCancelledLogin;

type Reject = (reason: unknown) => void;

/** The header of a login screen calls it before it closes the screen, which stays when this ends normally. */
const onDismiss = (reject: Reject) => async () => {
  const isSure = await runtime.showConfirmPopup().catch(() => false);
  if (!isSure) return;
  const cancelled = createAndLogVellsError({ devNote: 'Login modal cancel', errorType });
  reject(cancelled);
  throw cancelled;
};

/** Rejects when the person gives up. Whoever waits for it tries again in every other case, and sees for himself. */
function untilModalCloses(show: (resolve: () => void, reject: Reject) => Promise<unknown>) {
  let dismissals: Sub;
  return new Promise<void>((resolve, reject) => {
    dismissals = navigation.on('modalDismissed', ({ componentName }) => {
      if (componentName === 'LoginScreen') resolve();
    });
    show(resolve, reject).catch(reject);
  }).finally(() => dismissals.remove());
}

const reloadData = () => (appGateIsCheckout() ? runtime.fetchDataAfterGuestSignIn() : runtime.fetchLaunchData());

let login: Promise<void> | undefined;

/** What the login screen itself asks for cannot wait for a sign-in, so there it ends at once. */
export async function showLoginModal() {
  if (NavigationService.currentScreen === 'LoginScreen') return;
  login ??= untilModalCloses((resolve, reject) => {
    const onLoggedIn = () => {
      resolve();
      return reloadData();
    };
    const passProps = { isModal: true, onLoggedIn, headerOnDismissOrPop: onDismiss(reject) };
    return navShowModal({ name: 'LoginScreen', passProps }, 'showActionableModal');
  }).finally(() => {
    login = undefined;
  });
  await login;
}

const trackPrompt = (event: string, module_location?: ScreenName) => {
  if (!module_location) return;
  segmentClient.track(event, sanitize({ module_location, ...getGlobalProperties() })).catch(() => {});
};

export function showLoginPopoverModal(
  isGated?: boolean,
  moduleLocation?: ScreenName,
  showJoinCta?: boolean,
  onLoggedIn?: () => unknown,
  fromGiftCard?: boolean,
) {
  trackPrompt(MODEMESSAGE.LOGIN, moduleLocation);
  return untilModalCloses((_resolve, reject) => {
    const passProps = {
      headerOnDismissOrPop: onDismiss(reject),
      passCancelToCreateAccount: reject,
      onLoggedIn: async () => {
        await onLoggedIn?.();
      },
      isGated,
      showJoinCta,
      isModal: true,
      fromGiftCard,
    };
    return navShowPopover({ name: 'LoginScreen', passProps }, 'showActionableModal');
  });
}

export function showJoinNowPopoverModal(
  moduleLocation?: ScreenName,
  onAccountCreated?: () => unknown,
  cancel?: (reject: Reject) => unknown,
  fromGiftCard?: boolean,
) {
  trackPrompt(MODEMESSAGE.JOIN, moduleLocation);
  return new Promise<void>((resolve, reject) => {
    const passProps = {
      onAccountCreated: async () => {
        await onAccountCreated?.();
      },
      onCancel: () => cancel?.(reject),
      dismissOnCreated: true,
      isModal: true,
      fromGiftCard,
    };
    navShowPopover({ name: 'CreateAccountScreen', passProps }).then(() => resolve(), reject);
  });
}

/** Only ever rejects: the screen reports a sign-in through the given props. */
export const showLoginScreen = (componentId: string, props: Props) =>
  new Promise<never>((_resolve, reject) => {
    const passProps = { ...props, headerOnDismissOrPop: onDismiss(reject), isModal: true };
    navPush(componentId, { name: 'LoginScreen', passProps }).catch(reject);
  });
