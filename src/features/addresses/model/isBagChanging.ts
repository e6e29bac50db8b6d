import { isSpecificRequestPending, type RootState } from '@/store';

/**
 * Whether the bag, or where it goes, is about to be another one. The parcel follows a saved address that is corrected or
 * removed, and a pickup point, also where the shopper has not waited for that.
 */
export const isBagChanging = (state: RootState): boolean =>
  state.cart.hasPendingRequest ||
  Boolean(state.pickupContactInfo?.hasPendingRequest) ||
  isSpecificRequestPending(state, 'addresses', 'updateSavedAddress') ||
  isSpecificRequestPending(state, 'addresses', 'removeSavedAddress');
