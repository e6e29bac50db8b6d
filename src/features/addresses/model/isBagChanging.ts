import { isSpecificRequestPending, type RootState } from '@/store';

/**
 * Returns true while a request is running that can change the bag or its delivery address. Correcting or removing a
 * saved address changes the bag, too, and so does choosing a pickup point. These requests continue even if the shopper
 * leaves the screen.
 */
export const isBagChanging = (state: RootState): boolean =>
  state.cart.hasPendingRequest ||
  Boolean(state.pickupContactInfo?.hasPendingRequest) ||
  isSpecificRequestPending(state, 'addresses', 'updateSavedAddress') ||
  isSpecificRequestPending(state, 'addresses', 'removeSavedAddress');
