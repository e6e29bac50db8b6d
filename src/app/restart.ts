import { runtime } from '@/core/runtime';
import { uuid4 } from '@/platform/crypto';
import { navigation } from '@/platform/navigation';
import { actionCreators } from '@/store';
import { clearStoreForRestart } from '@/store/clear';
import { dispatch } from './dispatch';
import { resetLaunch } from './launchState';
import { DeepLinking } from './links';

const { appGlobal, loyalty, user, ...slices } = actionCreators;

/** Starts the app again, and keeps the content of the store. */
export async function softRestart() {
  resetLaunch();
  DeepLinking.pause();
  const component = { name: 'PostLaunchSplashScreen' };
  await navigation.setRoot({ stack: { id: uuid4(), children: [{ component }] } }).catch(console.warn);
}

/** Clears the data that account pages load by themselves, so that they load it again, and refreshes all other data. */
export async function refreshAppData() {
  const { loyalty, memberDetails, mySize, onboarding, orderHistory, paymentInfos } = actionCreators;
  for (const slice of [loyalty, memberDetails, mySize, onboarding, orderHistory, paymentInfos]) slice.init(dispatch);
  await runtime.onResume();
}

/** Removes the data of the person and the country from the store, and starts the app again. */
export async function hardRestart(keepUser = false) {
  appGlobal.markAppAsReady(dispatch, false);
  for (const slice of Object.values(slices)) if ('init' in slice) slice.init(dispatch);
  if (!keepUser) {
    for (const slice of [user, loyalty]) slice.init(dispatch);
    // A member who is kept may be new: they have just chosen another country, and still have to be welcomed there.
    appGlobal.firstTimeUser(dispatch, false);
  }
  clearStoreForRestart(dispatch);
  appGlobal.deferredDeepLink(dispatch, '');
  appGlobal.appMode(dispatch, undefined);
  await softRestart();
}
