import { isBopisCartItem, isEGiftCardItem } from '@/commerce/entries';
import { hasDeliveryAddress } from '@/commerce/gifts';
import { PaymentMode } from '@/commerce/payment';
import type { VellsException } from '@/core/errors';
import { type BagSlices, readBag } from '@/features/bag';
import type { PaymentMethod } from '@/records/europe';
import type { RootState } from '@/store';
import type { CartData } from '@/store/slices/cart';

export type CheckoutSlices = BagSlices & Pick<RootState, 'paymentInfos'>;

/** Data that is only needed while the popup is open, so it is not in the app state. */
export type OfferedPayments = {
  /** The payment methods and card brands that Europe's back end offers for the bag. iDEAL may be missing. */
  paymentTypes?: string[];
  /** The full records of payment methods, which the provider's form needs. */
  paymentMethods?: PaymentMethod[];
  /** The shop accepts Venmo, and the phone has the Venmo app. */
  venmo?: boolean;
};

const emptyList: never[] = [];
const noOfferedPayments: OfferedPayments = {};

/**
 * The bag together with its payment. All rules of the checkout take this object and are pure functions. An order
 * empties the cart in the app state, so code that runs during an order must keep the object that it has read at the
 * start.
 */
export function readCheckout(slices: CheckoutSlices, offered: OfferedPayments = noOfferedPayments) {
  const { cart, paymentInfos, user } = slices;
  const bag = readBag(slices);
  const isPaid = cart.data.totalPriceWithTaxMinusGiftCard?.value === 0;
  const isDeliveryModeMissing = lacksDeliveryMode(cart.data);
  const deliveryModeError = cart.requests.setDeliveryMode.error as VellsException | undefined;
  return {
    ...bag,
    /** If a gift card covers the whole amount, it is the payment method, whatever was selected before. */
    paymentMode: isPaid ? PaymentMode.giftcard : bag.paymentMode,
    offered,
    isDeliveryModeMissing,
    /**
     * Whether the shop offers no delivery mode for the address, so that the shopper should choose another address. If
     * the delivery modes could not be read, the list may belong to an earlier address.
     */
    isOutOfReach: isDeliveryModeMissing && cart.deliveryModes?.length === 0 && !deliveryModeError,
    /** Why the bag has no delivery mode. The overview shows this error. */
    deliveryModeFailure: isDeliveryModeMissing ? deliveryModeError : undefined,
    /** Why the bag could not be reserved. The overview shows this error. */
    reservationFailure: cart.requests.reserveItems.error as VellsException | undefined,
    savedCards: paymentInfos.data.payments ?? emptyList,
    /** The list of saved cards was loaded, so a card that is not in it has been removed. */
    areCardsKnown: paymentInfos.data.payments !== undefined,
    /** India's payment methods, as the back end sent them. */
    applicablePayments: paymentInfos.data.applicable_payment_methods ?? emptyList,
    /** A newly entered card: `newCCInfo` in the Americas, `adyenCardInfo` in Europe. */
    newCCInfo: cart.newCCInfo,
    adyenCardInfo: cart.adyenCardInfo,
    venmoInfo: cart.venmoInfo,
    paypalToken: cart.paypalToken,
    afterPayToken: user.data.afterPayDetails?.token,
    afterPayTotal: user.data.afterPayDetails?.total,
  };
}

/**
 * Whether the bag has an address but no delivery mode, although products are sent there. A free gift alone needs no
 * delivery mode: it comes with the products that the shopper picks up.
 */
function lacksDeliveryMode(bag: CartData) {
  const { deliveryMode, entries = [] } = bag;
  const isSent = entries.some((entry) => !isBopisCartItem(entry) && !entry.freeGift && !isEGiftCardItem(entry.product));
  return isSent && hasDeliveryAddress(bag) && !deliveryMode;
}

export type Checkout = ReturnType<typeof readCheckout>;
