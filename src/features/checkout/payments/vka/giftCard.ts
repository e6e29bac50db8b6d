import { isCartContainsEGiftCard, isCartContainsGiftCard } from '@/commerce/entries';
import { giftCardEnabled } from '@/core/featureFlags';
import { actionCreators, vkaFlows } from '@/store';
import type { Checkout } from '../../model/checkout';
import { trackPayment } from '../events';
import type { PaymentHandler } from '../types';

/** Gift cards cannot be bought with a gift card. */
export const canPayWithGiftCard = ({ entries }: Checkout) =>
  giftCardEnabled() && !isCartContainsGiftCard(entries) && !isCartContainsEGiftCard(entries);

/** A gift card that covers the whole amount. */
export const giftCardPayment: PaymentHandler = {
  isReady: ({ cart }) => cart.totalPriceWithTaxMinusGiftCard?.value === 0,
  async placeOrder(dispatch, checkout) {
    const order = await vkaFlows.giftCard.placeGiftCardOrder(dispatch);
    trackPayment(checkout);
    // Empties the bag in the app state, so that it cannot be ordered again.
    actionCreators.cart.init(dispatch);
    return { order };
  },
};
