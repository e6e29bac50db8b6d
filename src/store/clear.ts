import { removeEGiftCardFormData } from '@/commerce/giftCards';
import { removeReservedItemsFromStorage } from '@/commerce/reservations';
import { credentialStore } from '@/core/credentialStore';
import { chatConversationId, forgetGiftDecisions } from '@/core/storage';
import { geofencing } from '@/platform/geofencing';
import { cookies } from '@/platform/storage';
import { actionCreators } from './actions';
import type { Dispatch } from './scheme/record';

const { abandonment, ...slices } = actionCreators;

function clearAllAbandonment(dispatch: Dispatch) {
  abandonment.removePDPItem(dispatch);
  abandonment.removeSearchItem(dispatch);
  abandonment.removeCartItem(dispatch);
  abandonment.removeCheckout(dispatch);
}

/**
 * Clears what no `init` action resets: the abandoned products and bags, and the data of product pages and lists. Called
 * when the app restarts.
 */
export function clearStoreForRestart(dispatch: Dispatch) {
  clearAllAbandonment(dispatch);
  for (const slice of Object.values(slices)) if ('removeAll' in slice) slice.removeAll(dispatch);
}

const memberSlices = [
  slices.addresses,
  slices.braze,
  slices.cart,
  // Says whether the member's store has none of the listed products.
  slices.category,
  // Contains what the member typed to find a pickup point, perhaps their home address.
  slices.cnc,
  slices.favorites,
  slices.loyalty,
  slices.memberDetails,
  slices.mySize,
  slices.notify,
  slices.onboarding,
  slices.orderHistory,
  slices.paymentInfos,
  slices.pickupContactInfo,
  slices.pinCode,
  slices.shopTheStore,
  slices.user,
];

/**
 * Deletes the data of a member who has logged out, in the app state and elsewhere on the phone. Content that is the
 * same for everybody stays on the screen.
 */
export async function deleteMemberData(dispatch: Dispatch) {
  clearAllAbandonment(dispatch);
  for (const slice of memberSlices) slice.init(dispatch);
  slices.productInStockNotification.removeAll(dispatch);
  geofencing.stopTracking();
  // Otherwise, the location of the next guest would be reported with this member's id.
  geofencing.setUserId('');
  geofencing.setMetadata({});
  const stored = [
    cookies.clearAll(),
    credentialStore.removePaypalEmail(),
    credentialStore.removeLoginEmail(),
    removeEGiftCardFormData(),
    // Otherwise the next member's checkout would cancel these reservations.
    removeReservedItemsFromStorage(),
    chatConversationId.remove(),
    forgetGiftDecisions(),
  ];
  await Promise.allSettled(stored);
}
