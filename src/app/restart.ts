import { runtime } from '@/core/runtime';
import { uuid4 } from '@/platform/crypto';
import { navigation } from '@/platform/navigation';
import { actionCreators } from '@/store';
import { clearStoreForRestart } from '@/store/clear';
import { dispatch } from './dispatch';
import { resetLaunch } from './launchState';
import { DeepLinking } from './links';

const { appGlobal, loyalty, user, ...slices } = actionCreators;

/** Starts the app again, but keeps the app's state. */
export async function softRestart() {
  resetLaunch();
  DeepLinking.pause();
  const component = { name: 'PostLaunchSplashScreen' };
  await navigation.setRoot({ stack: { id: uuid4(), children: [{ component }] } }).catch(console.warn);
}

/**
 * Refreshes all data. The data of account pages is only cleared here, because these pages load it again by themselves.
 */
export async function refreshAppData() {
  const { loyalty, memberDetails, mySize, onboarding, orderHistory, paymentInfos } = actionCreators;
  for (const slice of [loyalty, memberDetails, mySize, onboarding, orderHistory, paymentInfos]) slice.init(dispatch);
  await runtime.onResume();
}

/** Starts the app again. Removes the data of the previous country and, unless `keepUser` is true, the member's data. */
export async function hardRestart(keepUser = false) {
  appGlobal.markAppAsReady(dispatch, false);
  for (const slice of Object.values(slices)) if ('init' in slice) slice.init(dispatch);
  if (!keepUser) {
    for (const slice of [user, loyalty]) slice.init(dispatch);
    // With `keepUser`, this flag stays as it is: a new member who has just chosen another country still has to see the
    // welcome screen.
    appGlobal.firstTimeUser(dispatch, false);
  }
  clearStoreForRestart(dispatch);
  appGlobal.deferredDeepLink(dispatch, '');
  appGlobal.appMode(dispatch, undefined);
  await softRestart();
}
