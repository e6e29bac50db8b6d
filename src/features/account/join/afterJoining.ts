import { VellsClient } from '@/core/client';
import { appGateIsCheckout, onboardingQuizEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navDismissOrPop, navPush, navShowModal } from '@/core/navigation';
import type { NewAccount } from '@/data/auth';
import { chainActionCreators, type Dispatch, getState } from '@/store';
import type { CreateAccountProps } from './types';

/** An address that is on the list already stays there: the box has only asked for more. */
export async function subscribe(
  dispatch: Dispatch,
  customerId: string,
  { username: uid, optIn = false, country }: Pick<NewAccount, 'username' | 'optIn' | 'country'>,
) {
  const { getUserEmailSettingsOptInStatus, setUserEmailSettingsOptInStatus } = chainActionCreators().user;
  await getUserEmailSettingsOptInStatus(dispatch, customerId).catch(ignore);
  if (getState().user.data.userEmailSettingsOptIn !== true)
    await setUserEmailSettingsOptInStatus(dispatch, { customerId, uid, optinvalue: optIn, country: country.isoCode });
}

const close = (screen: CreateAccountProps) => navDismissOrPop(screen).catch(ignore);

async function openBag(screen: CreateAccountProps) {
  await close(screen);
  await navShowModal({ name: 'CartScreen', passProps: { fromGiftCard: true } }).catch(ignore);
}

const isAskedForTaste = ({ optIn }: NewAccount) =>
  appGateIsCheckout() &&
  optIn &&
  onboardingQuizEnabled() &&
  VellsClient.getInstance().getLoyaltySystem() !== 'NOT_APPLICABLE';

/** The quiz closes this screen as well, and goes on in its place. */
const showQuiz = (screen: CreateAccountProps) => {
  const { componentId, isModal, fromGiftCard, onAccountCreated } = screen;
  const onFinish = fromGiftCard ? () => openBag(screen) : onAccountCreated;
  return navPush(componentId, { name: 'LaunchOnboardingQuizScreen', passProps: { isModal, onFinish } }).then(
    () => true,
    () => false,
  );
};

/** Leads a new member on to what the account was made for. */
export async function goOnAsMember(dispatch: Dispatch, account: NewAccount, screen: CreateAccountProps) {
  if (isAskedForTaste(account) && (await showQuiz(screen))) return;

  if (appGateIsCheckout()) chainActionCreators().user.saveUser(dispatch, { onBoarded: true }).catch(ignore);
  if (screen.dismissOnCreated) await close(screen);
  await screen.onAccountCreated?.(account);
}
