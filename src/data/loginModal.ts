import { getGlobalProperties } from '@/core/analytics';
import { sendEvent } from '@/core/analytics/send';
import { createAndLogVellsError, VellsErrorType } from '@/core/errors';
import { NavigationService, navPush, navShowModal, navShowPopover } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import type { Subscription } from '@/platform/events';
import { navigation, type Props } from '@/platform/navigation';

/**
 * Names that analytics events use for the places where shoppers are asked to sign in. Other places use the id of their
 * screen.
 */
export const ScreenName = {
  CART: 'cart',
  ACCOUNT: 'account',
  SORT_FILTER: 'SortFilter',
} as const;

export const MODEMESSAGE = { LOGIN: 'Login Module Interaction', JOIN: 'Join Module Interaction' } as const;

export const errorType = VellsErrorType.UserCancelledLogin;

type Reject = (reason: unknown) => void;

const createCancelError = () => createAndLogVellsError({ devNote: 'Login modal cancel', errorType });

/**
 * Returns the function that the login screen's header calls when the shopper wants to close the screen. It asks for a
 * confirmation, and throws if the shopper confirms. The header closes the screen only if the function throws.
 */
const createDismissHandler = (reject: Reject) => async () => {
  const isSure = await runtime.showConfirmPopup().catch(() => false);
  if (!isSure) return;
  const cancelled = createCancelError();
  reject(cancelled);
  throw cancelled;
};

type ModalCallbacks = {
  resolve: () => void;
  reject: Reject;
  /**
   * Called when the registration screen replaces the login screen. Returns the function to call if the shopper cancels
   * the registration.
   */
  switchToRegistration: () => () => void;
};

/**
 * Opens the login screen, and waits for the sign-in. Rejects if the shopper cancels. Resolves even if the screen closes
 * without a sign-in, because the caller's next request shows whether there is a session.
 */
function openModalAndWait(openModal: (callbacks: ModalCallbacks) => Promise<unknown>) {
  let dismissals: Subscription;
  return new Promise<void>((resolve, reject) => {
    dismissals = navigation.on('modalDismissed', ({ componentName }) => {
      if (componentName === 'LoginScreen') resolve();
    });
    const switchToRegistration = () => {
      dismissals.remove();
      return () => reject(createCancelError());
    };
    openModal({ resolve, reject, switchToRegistration }).catch(reject);
  }).finally(() => dismissals.remove());
}

let runningLogin: Promise<void> | undefined;

/**
 * Asks the shopper to sign in. Does nothing if the login screen is already open, because that screen's own requests
 * cannot wait for a sign-in.
 */
export async function showLoginModal() {
  if (NavigationService.currentScreen === 'LoginScreen') return;
  runningLogin ??= openModalAndWait(({ resolve, reject }) => {
    const passProps = {
      isModal: true,
      onLoggedIn: resolve,
      headerOnDismissOrPop: createDismissHandler(reject),
    };
    return navShowModal({ name: 'LoginScreen', passProps }, 'showActionableModal');
  }).finally(() => {
    runningLogin = undefined;
  });
  await runningLogin;
}

const trackLoginPrompt = (event: string, module_location?: string) => {
  if (module_location) sendEvent(event, { module_location, ...getGlobalProperties() });
};

export function showLoginPopoverModal(
  isGated?: boolean,
  moduleLocation?: string,
  showJoinCta?: boolean,
  onLoggedIn?: () => unknown,
  fromGiftCard?: boolean,
) {
  trackLoginPrompt(MODEMESSAGE.LOGIN, moduleLocation);
  return openModalAndWait(({ resolve, reject, switchToRegistration }) => {
    const passProps = {
      headerOnDismissOrPop: createDismissHandler(reject),
      passCancelToCreateAccount: switchToRegistration,
      onLoggedIn: async () => {
        resolve();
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
  moduleLocation?: string,
  onAccountCreated?: () => unknown,
  onCancel?: () => unknown,
  fromGiftCard?: boolean,
) {
  trackLoginPrompt(MODEMESSAGE.JOIN, moduleLocation);
  return new Promise<void>((resolve, reject) => {
    const passProps = {
      onAccountCreated: async () => {
        await onAccountCreated?.();
      },
      onCancel,
      dismissOnCreated: true,
      isModal: true,
      fromGiftCard,
    };
    navShowPopover({ name: 'CreateAccountScreen', passProps }).then(() => resolve(), reject);
  });
}

/**
 * Never resolves: the screen reports a sign-in through the callbacks in `props`. Rejects if the shopper closes the
 * screen.
 */
export const showLoginScreen = (componentId: string, props: Props) =>
  new Promise<never>((_resolve, reject) => {
    const passProps = { ...props, headerOnDismissOrPop: createDismissHandler(reject), isModal: true };
    navPush(componentId, { name: 'LoginScreen', passProps }).catch(reject);
  });
