import { appCancelOrder, returnTrackingEnabled } from '@/core/featureFlags';
import { isVka } from '@/env';
import { useAppSelector } from '@/store';

/** What shoppers can do with their orders in this shop. */
export const useOrderRules = () => ({
  canCancel: useAppSelector(appCancelOrder),
  tracksReturns: useAppSelector(returnTrackingEnabled),
  /** In the other editions, returns start on the shop's site. */
  startsReturns: isVka,
});
