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

/** Without a connection the screens show what they have. One message at a time is enough, and none over a payment. */
const resume = singleFlight(async () => {
  try {
    await onResume();
    await showUnseenOrder(dispatch);
  } catch (error) {
    if ((await checkForMaintenance()) === 'nothing' && mayInterrupt()) await showErrorPopup(error);
  }
});

let last = appState.current();

/** On the way out some phones say "inactive" before "background": that counts as one leaving. */
function changed(status: AppStatus) {
  const before = last;
  last = status;
  if (status === 'inactive' || (status === 'background' && before !== 'inactive')) onBackground().catch(ignore);
  if (before === 'background' && status === 'active') resume();
}

export const watchAppState = () => appState.onChange(changed);
