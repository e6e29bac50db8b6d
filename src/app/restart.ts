import { runtime } from '@/core/runtime';
import { uuid4 } from '@/platform/crypto';
import { navigation } from '@/platform/navigation';
import { actionCreators } from '@/store';
import { clearWhatTheMemberLeft } from '@/store/clear';
import { dispatch } from './dispatch';
import { renewLaunch } from './launchState';
import { DeepLinking } from './links';

const { appGlobal, loyalty, user, ...slices } = actionCreators;

/** Begins the launch anew, with what the store holds. */
export async function softRestart() {
  renewLaunch();
  DeepLinking.pause();
  const component = { name: 'PostLaunchSplashScreen' };
  await navigation.setRoot({ stack: { id: uuid4(), children: [{ component }] } }).catch(console.warn);
}

/** What pages of the account read for themselves is gone for the next try, and the rest is replaced by what comes now. */
export async function readAnew() {
  const { loyalty, memberDetails, mySize, onboarding, orderHistory, paymentInfos } = actionCreators;
  for (const slice of [loyalty, memberDetails, mySize, onboarding, orderHistory, paymentInfos]) slice.init(dispatch);
  await runtime.onResume();
}

/** Forgets what the store holds of the person and the country before it begins the launch anew. */
export async function hardRestart(keepUser = false) {
  appGlobal.markAppAsReady(dispatch, false);
  for (const slice of Object.values(slices)) if ('init' in slice) slice.init(dispatch);
  if (!keepUser) {
    for (const slice of [user, loyalty]) slice.init(dispatch);
    // Who has just joined for another country has yet to be welcomed there.
    appGlobal.firstTimeUser(dispatch, false);
  }
  clearWhatTheMemberLeft(dispatch);
  appGlobal.deferredDeepLink(dispatch, '');
  appGlobal.appMode(dispatch, undefined);
  await softRestart();
}
