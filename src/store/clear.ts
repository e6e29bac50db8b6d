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
  slices.favorites,
  slices.loyalty,
  slices.memberDetails,
  slices.mySize,
  slices.notify,
  slices.onboarding,
  slices.orderHistory,
  slices.paymentInfos,
  slices.pickupContactInfo,
  slices.shopTheStore,
  slices.user,
];

/** Empties what belongs to a member who has gone. What the shop shows to everybody stays on the screen. */
export function forgetMember(dispatch: Dispatch) {
  forgetWhatWasLeftBehind(dispatch);
  for (const slice of membersOwn) slice.init(dispatch);
  slices.productInStockNotification.removeAll(dispatch);
}
