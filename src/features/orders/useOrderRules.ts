import { appCancelOrder, returnTrackingEnabled } from '@/core/featureFlags';
import { isVka } from '@/env';
import { useAppSelector } from '@/store';

/** What shoppers can do with their orders in this shop. */
export const useOrderRules = () => ({
  canCancel: useAppSelector(appCancelOrder),
  isReturnTrackingEnabled: useAppSelector(returnTrackingEnabled),
  /** True if shoppers start and track returns in the app. Otherwise, they do both on the shop's web site. */
  hasReturnsInApp: isVka,
});
