import { chainActionCreators } from '@/store';
import type { PaymentHandler } from './types';

/** Puts the selected saved card into the bag. */
export const setSavedCard: PaymentHandler['onContinue'] = async ({ dispatch }, { card }) => {
  // This request is needed even if the bag in the app state already has the card, because another payment may have
  // replaced it in the shop.
  if (card) await chainActionCreators().cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card.id });
  return true;
};
