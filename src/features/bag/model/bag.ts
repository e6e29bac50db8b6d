import { getCartType } from '@/commerce/entries';
import { PaymentMode } from '@/commerce/payment';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { edition } from '@/env';
import type { RootState } from '@/store';

export type BagSlices = Pick<RootState, 'baseStore' | 'cart' | 'user'>;

/**
 * What rules of the bag and the checkout judge, under the same names in every edition. It is a new object each time:
 * components select the slices and make it from them.
 */
export function readBag({ baseStore, cart, user }: BagSlices) {
  const { entries = [] } = cart.data;
  return {
    /** As the back end sent it: address, totals, vouchers, what is applied and what is chosen. */
    cart: cart.data,
    entries,
    cartType: getCartType(entries),
    /** Where it is picked up. */
    cartStore: convertCartObjectToStoreDetails(entries),
    isBusy: cart.hasPendingRequest,
    availabilities: cart.availabilities ?? cart.multiAvailability ?? [],
    reservationDetails: cart.reservationDetails,
    deliveryModes: cart.deliveryModes ?? [],
    /** One of `PaymentMode`, or how India's back end calls the way. Empty while none is chosen, which only India knows. */
    paymentMode: cart.paymentMode ?? (edition().isEmptyPaymentMode ? PaymentMode.empty : PaymentMode.expressAndDefault),
    paypalExpress: cart.paypalExpress ?? false,
    applePayScreen: cart.applePayScreen ?? false,
    shop: baseStore.data,
    user: user.data,
  };
}

export type Bag = ReturnType<typeof readBag>;
