import { appCancelOrder, returnTrackingEnabled } from '@/core/featureFlags';
import { isVka } from '@/env';
import { useAppSelector } from '@/store';

/** What may be done with an order where the shopper buys. */
export const useOrderRules = () => ({
  canCancel: useAppSelector(appCancelOrder),
  tracksReturns: useAppSelector(returnTrackingEnabled),
  /** Elsewhere returns begin on the shop's site. */
  startsReturns: isVka,
});
