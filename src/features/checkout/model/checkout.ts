import { PaymentMode } from '@/commerce/payment';
import type { VellsException } from '@/core/errors';
import { type BagSlices, readBag } from '@/features/bag';
import type { PaymentMethod } from '@/records/europe';
import type { RootState } from '@/store';

export type CheckoutSlices = BagSlices & Pick<RootState, 'paymentInfos'>;

/** What no slice keeps, as long as the popup is open. */
export type Offered = {
  /** The ways to pay that Europe's back end offers for the bag, by `PaymentMode`. */
  paymentTypes?: string[];
  /** The methods themselves, as the provider's form wants them back. */
  paymentMethods?: PaymentMethod[];
  /** The shop takes Venmo, and the phone has the app. */
  venmo?: boolean;
};

const none: never[] = [];
const nothing: Offered = {};

/**
 * The bag with what is known of its payment. All rules of the checkout take it and are pure. An order empties the cart's
 * slice: what goes on with an order keeps the copy it began with.
 */
export function readCheckout(slices: CheckoutSlices, offered: Offered = nothing) {
  const { cart, paymentInfos, user } = slices;
  const bag = readBag(slices);
  const isPaid = cart.data.totalPriceWithTaxMinusGiftCard?.value === 0;
  return {
    ...bag,
    /** Where a gift card leaves nothing to pay, it pays, whatever was chosen before. */
    paymentMode: isPaid ? PaymentMode.giftcard : bag.paymentMode,
    offered,
    /** The bag could not be set aside, and the shopper was told why. */
    reservationFailure: cart.requests.reserveItems.error as VellsException | undefined,
    /** The member's cards. */
    savedCards: paymentInfos.data.payments ?? none,
    /** The list of cards was read, so a card that is missing there has been removed. */
    areCardsKnown: paymentInfos.data.payments !== undefined,
    /** India's ways, as the back end sent them. */
    applicablePayments: paymentInfos.data.applicable_payment_methods ?? none,
    /** A card that was entered in this checkout: in the Americas, and in Europe and India. */
    newCCInfo: cart.newCCInfo,
    adyenCardInfo: cart.adyenCardInfo,
    venmoInfo: cart.venmoInfo,
    paypalToken: cart.paypalToken,
    afterPayToken: user.data.afterPayDetails?.token,
    afterPayTotal: user.data.afterPayDetails?.total,
  };
}

export type Checkout = ReturnType<typeof readCheckout>;
