import { VellsClient } from '@/core/client';
import { appGateIsCheckout, onboardingQuizEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navDismissOrPop, navPush, navShowModal } from '@/core/navigation';
import type { NewAccount } from '@/data/auth';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import type { CreateAccountProps } from './types';

/**
 * Subscribes a new member to marketing e-mails, or saves that the member does not want any. An address that is already
 * on the mailing list is never removed from it.
 */
export async function saveEmailOptIn(
  dispatch: Dispatch,
  customerId: string,
  { username: uid, optIn = false, country }: Pick<NewAccount, 'username' | 'optIn' | 'country'>,
) {
  const { getUserEmailSettingsOptInStatus, setUserEmailSettingsOptInStatus } = chainActionCreators().user;
  await getUserEmailSettingsOptInStatus(dispatch, customerId).catch(ignore);
  if (getState().user.data.userEmailSettingsOptIn !== true)
    await setUserEmailSettingsOptInStatus(dispatch, { customerId, uid, optinvalue: optIn, country: country.isoCode });
}

const closeScreen = (screen: CreateAccountProps) => navDismissOrPop(screen).catch(ignore);

async function openBag(screen: CreateAccountProps) {
  await closeScreen(screen);
  await navShowModal({ name: 'CartScreen', passProps: { fromGiftCard: true } }).catch(ignore);
}

const shouldShowQuiz = ({ optIn }: NewAccount) =>
  appGateIsCheckout() &&
  optIn &&
  onboardingQuizEnabled() &&
  VellsClient.getInstance().getLoyaltySystem() !== 'NOT_APPLICABLE';

/**
 * Resolves to true if the quiz has opened. When the shopper leaves the quiz, the quiz also closes the registration
 * screen and calls `onFinish`.
 */
const showQuiz = (screen: CreateAccountProps) => {
  const { componentId, isModal, fromGiftCard, onAccountCreated } = screen;
  const onFinish = fromGiftCard ? () => openBag(screen) : onAccountCreated;
  return navPush(componentId, { name: 'LaunchOnboardingQuizScreen', passProps: { isModal, onFinish } }).then(
    () => true,
    () => false,
  );
};

/** Continues with the task for which the shopper has created the account, for example the checkout. */
export async function continueAsMember(dispatch: Dispatch, account: NewAccount, screen: CreateAccountProps) {
  if (shouldShowQuiz(account) && (await showQuiz(screen))) return;

  if (appGateIsCheckout()) chainActionCreators().user.saveUser(dispatch, { onBoarded: true }).catch(ignore);
  if (screen.dismissOnCreated) await closeScreen(screen);
  await screen.onAccountCreated?.(account);
}
