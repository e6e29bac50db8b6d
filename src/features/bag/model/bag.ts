import { shallowEqual } from 'react-redux';
import { getCartType } from '@/commerce/entries';
import { isGiftOptionsNotAvailable } from '@/commerce/gifts';
import { PaymentMode } from '@/commerce/payment';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { edition, isMerak } from '@/env';
import type { CartProduct } from '@/records/cart';
import type { RootState } from '@/store';

export type BagSlices = Pick<RootState, 'baseStore' | 'cart' | 'user'>;

const none: never[] = [];

/** What rules of the bag and the checkout judge, under the same names in every edition. Components select it. */
export function readBag({ baseStore, cart, user }: BagSlices) {
  const { entries = none } = cart.data;
  return {
    /** As the back end sent it: address, totals, vouchers, what is applied and what is chosen. */
    cart: cart.data,
    entries,
    cartType: getCartType(entries),
    /** Where it is picked up. */
    cartStore: convertCartObjectToStoreDetails(entries),
    availabilities: cart.availabilities ?? cart.multiAvailability ?? none,
    reservationDetails: cart.reservationDetails,
    deliveryModes: cart.deliveryModes ?? none,
    /** One of `PaymentMode`, or how India's back end calls the way. Empty while none is chosen, which only India knows. */
    paymentMode: cart.paymentMode ?? (edition().isEmptyPaymentMode ? PaymentMode.empty : PaymentMode.expressAndDefault),
    paypalExpress: cart.paypalExpress ?? false,
    applePayScreen: cart.applePayScreen ?? false,
    shop: baseStore.data,
    user: user.data,
  };
}

export type Bag = ReturnType<typeof readBag>;

/** India's shop knows the details of a colour, not those of a size. */
export const detailsIdOf = ({ baseProduct, code }: CartProduct) => (isMerak ? baseProduct : code);

/** Neither gift wrap nor a message. */
export const hasNoGiftOptions = ({ availabilities, entries, reservationDetails, shop }: Bag) =>
  isGiftOptionsNotAvailable(
    entries,
    availabilities,
    reservationDetails,
    shop.giftWrapEnabled,
    shop.giftMessageWithoutGiftWrap,
  );

/**
 * For selectors: requests that start and end draw nothing anew. The store is made of the entries, so that it has
 * changed only with them.
 */
export const isSameBag = <Read extends Bag>(a: Read, b: Read): boolean =>
  shallowEqual({ ...a, cartStore: undefined }, { ...b, cartStore: undefined });
