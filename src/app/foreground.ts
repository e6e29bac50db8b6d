import { sendEvent } from '@/core/analytics/send';
import { pdpAbandonmentEnabled, searchAbandonmentEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { mayInterrupt } from '@/core/interruptions';
import { trackLocation } from '@/core/tracking';
import { singleFlight } from '@/core/waiting';
import { type AppStatus, appState } from '@/platform/device';
import { getState, handleAbandonmentRequest } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { showUnseenOrder } from '@/ui/purchase/lastOrder';
import { dispatch } from './dispatch';
import { checkForMaintenance } from './maintenance';
import { fetchUserDataForAppLaunchOrResume } from './userData';

export async function onResume() {
  const user = await fetchUserDataForAppLaunchOrResume();
  trackLocation().catch(ignore);
  return user;
}

async function onBackground() {
  const { abandonment } = getState();
  const { ABANDONED_PDP, ABANDONED_SEARCH } = abandonment;
  const abandoned_pdp = ABANDONED_PDP.at(-1);
  if (pdpAbandonmentEnabled() && abandoned_pdp) sendEvent('PDP Abandonment', { abandoned_pdp });
  if (searchAbandonmentEnabled() && ABANDONED_SEARCH)
    sendEvent('Search Abandonment', { search_term: ABANDONED_SEARCH });
  if (Object.values(abandonment).some((left) => left && left.length > 0)) await handleAbandonmentRequest(abandonment);
}

/**
 * Refreshes the data when the shopper returns to the app. Without a connection, no error is shown and the screens keep
 * their data. Other errors are shown one at a time, and never over a payment.
 */
const refreshOnResume = singleFlight(async () => {
  try {
    await onResume();
    await showUnseenOrder(dispatch);
  } catch (error) {
    if ((await checkForMaintenance()) === 'nothing' && mayInterrupt()) await showErrorPopup(error);
  }
});

let lastStatus = appState.current();

/**
 * When the shopper leaves the app, some phones report "inactive" and then "background". `onBackground` must run only
 * once for both.
 */
function handleAppStatus(status: AppStatus) {
  const before = lastStatus;
  lastStatus = status;
  if (status === 'inactive' || (status === 'background' && before !== 'inactive')) onBackground().catch(ignore);
  if (before === 'background' && status === 'active') refreshOnResume();
}

export const watchAppState = () => appState.onChange(handleAppStatus);
