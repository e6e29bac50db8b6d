import { isCartContainsEGiftCard, isCartContainsGiftCard } from '@/commerce/entries';
import { giftCardEnabled } from '@/core/featureFlags';
import { actionCreators, vkaFlows } from '@/store';
import type { Checkout } from '../../model/checkout';
import { trackPayment } from '../events';
import type { PaymentWay } from '../types';

/** Nobody buys a gift card with a gift card. */
export const takesGiftCards = ({ entries }: Checkout) =>
  giftCardEnabled() && !isCartContainsGiftCard(entries) && !isCartContainsEGiftCard(entries);

/** One that pays for everything. */
export const giftCard: PaymentWay = {
  isReady: ({ cart }) => cart.totalPriceWithTaxMinusGiftCard?.value === 0,
  async place(dispatch, checkout) {
    const order = await vkaFlows.giftCard.placeGiftCardOrder(dispatch);
    trackPayment(checkout);
    // What was ordered must not be there to be ordered again.
    actionCreators.cart.init(dispatch);
    return { order };
  },
};
