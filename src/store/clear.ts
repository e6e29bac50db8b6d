import { removeEGiftCardFormData } from '@/commerce/giftCards';
import { credentialStore } from '@/core/credentialStore';
import { chatConversation, forgetGifts } from '@/core/storage';
import { geofencing } from '@/platform/geofencing';
import { cookies } from '@/platform/storage';
import { actionCreators } from './actions';
import type { Dispatch } from './scheme/record';

const { abandonment, ...slices } = actionCreators;

function forgetWhatWasLeftBehind(dispatch: Dispatch) {
  abandonment.removePDPItem(dispatch);
  abandonment.removeSearchItem(dispatch);
  abandonment.removeCartItem(dispatch);
  abandonment.removeCheckout(dispatch);
}

/** What a new start of the app leaves in the store, but the next person must not find there. */
export function clearWhatTheMemberLeft(dispatch: Dispatch) {
  forgetWhatWasLeftBehind(dispatch);
  for (const slice of Object.values(slices)) if ('removeAll' in slice) slice.removeAll(dispatch);
}

const membersOwn = [
  slices.addresses,
  slices.braze,
  slices.cart,
  // The store that the lists were narrowed to.
  slices.category,
  // Where a pickup point was searched, which may be at home.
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
 * All that a member who has gone would leave to the next person on this phone, in the store and beside it. What the shop
 * shows to everybody stays on the screen.
 */
export async function forgetMember(dispatch: Dispatch) {
  forgetWhatWasLeftBehind(dispatch);
  for (const slice of membersOwn) slice.init(dispatch);
  slices.productInStockNotification.removeAll(dispatch);
  geofencing.stopTracking();
  // Guests are located, too, but under nobody's name.
  geofencing.setUserId('');
  geofencing.setMetadata({});
  const stored = [
    cookies.clearAll(),
    credentialStore.removePaypalEmail(),
    credentialStore.removeLoginEmail(),
    removeEGiftCardFormData(),
    chatConversation.remove(),
    forgetGifts(),
  ];
  await Promise.allSettled(stored);
}
