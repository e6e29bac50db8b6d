import { shallowEqual } from 'react-redux';
import { getCartType } from '@/commerce/entries';
import { isGiftOptionsNotAvailable } from '@/commerce/gifts';
import { PaymentMode } from '@/commerce/payment';
import { convertCartObjectToStoreDetails } from '@/commerce/stores/records';
import { edition, isMerak } from '@/env';
import type { CartProduct } from '@/records/cart';
import type { RootState } from '@/store';

export type BagSlices = Pick<RootState, 'baseStore' | 'cart' | 'user'>;

const emptyList: never[] = [];

/**
 * What the rules of the bag and the checkout need to know, with the same names in every edition. Components read it
 * with a selector.
 */
export function readBag({ baseStore, cart, user }: BagSlices) {
  const { entries = emptyList } = cart.data;
  return {
    /** As the back end sent it, with the address, totals, vouchers and promotions. */
    cart: cart.data,
    entries,
    cartType: getCartType(entries),
    /** The store for pickup. */
    cartStore: convertCartObjectToStoreDetails(entries),
    availabilities: cart.availabilities ?? cart.multiAvailability ?? emptyList,
    reservationDetails: cart.reservationDetails,
    deliveryModes: cart.deliveryModes ?? emptyList,
    /**
     * A `PaymentMode`, or in India an ID from the back end. Only in India, it is empty until the shopper chooses a
     * payment method.
     */
    paymentMode: cart.paymentMode ?? (edition().isEmptyPaymentMode ? PaymentMode.empty : PaymentMode.expressAndDefault),
    paypalExpress: cart.paypalExpress ?? false,
    applePayScreen: cart.applePayScreen ?? false,
    shop: baseStore.data,
    user: user.data,
  };
}

export type Bag = ReturnType<typeof readBag>;

/** The ID for the product page. India's shop has product details for each colour, not for each size. */
export const getProductPageId = ({ baseProduct, code }: CartProduct) => (isMerak ? baseProduct : code);

/** Neither gift wrap nor a gift message is available. */
export const hasNoGiftOptions = ({ availabilities, entries, reservationDetails, shop }: Bag) =>
  isGiftOptionsNotAvailable(
    entries,
    availabilities,
    reservationDetails,
    shop.giftWrapEnabled,
    shop.giftMessageWithoutGiftWrap,
  );

/**
 * Compares two results of `readBag` in selectors, so that the start and end of requests cause no render. `cartStore` is
 * a new object each time, but changes only with the entries, so it is not compared.
 */
export const isSameBag = <Read extends Bag>(a: Read, b: Read): boolean =>
  shallowEqual({ ...a, cartStore: undefined }, { ...b, cartStore: undefined });
