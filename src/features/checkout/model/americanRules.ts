import { CART_TYPE, isCartContainsEGiftCard, isCartContainsGiftCard } from '@/commerce/entries';
import { hasDeliveryAddress, isReceiverKnown } from '@/commerce/gifts';
import { displayShippingAndDelivery, PaymentMode } from '@/commerce/payment';
import { findOrderFromReservation } from '@/commerce/reservations';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { env } from '@/env';
import { hasNoGiftOptions } from '@/features/bag';
import { trKeys } from '@/i18n';
import { americanDelivery } from '../editions/delivery';
import type { Row } from '../editions/types';
import type { Checkout } from './checkout';
import { hasMissingGift } from './missingGift';
import { isFullyReserved } from './reservation';

/**
 * Everybody in the store has to know whom they hand it to, and how to reach him. And nobody waits in his car for what this
 * store, unlike the one that he had chosen before, does not bring out.
 */
export function isPickupComplete({ cart: { pickupInfo }, cartStore }: Pick<Checkout, 'cart' | 'cartStore'>) {
  const { firstName, lastName, email, phoneNumber } = pickupInfo?.pickupPerson ?? {};
  const isBroughtOut = !pickupInfo?.curbside || cartStore?.curbsidePickupAllowed !== false;
  return Boolean(firstName && lastName && email && phoneNumber) && isBroughtOut;
}

export function isReserved(checkout: Checkout) {
  const { cart, entries, reservationDetails } = checkout;
  if (!reservationDetails || reservationDetails.allocatedOrderNumber !== cart.allocatedOrderNumber) return false;
  return (
    isFullyReserved(checkout) ||
    // Cards are no goods, and gifts may run out.
    isCartContainsGiftCard(entries) ||
    hasMissingGift(checkout)
  );
}

const bringsAddress = (mode: string) => mode === PaymentMode.apple || mode === PaymentMode.googlePay;

/**
 * What is ordered ahead, or sent by a store, does not go every way: nobody pays for a faster one that he does not get.
 * Where the shop offers no other, he can order all the same.
 */
const isTooFast = (checkout: Checkout) =>
  Boolean(checkout.cart.deliveryMode) &&
  !checkout.paypalExpress &&
  !americanDelivery.isValid(checkout.cart.deliveryMode, checkout) &&
  checkout.deliveryModes.some((mode) => americanDelivery.isValid(mode, checkout));

function isDeliveryKnown(checkout: Checkout) {
  const { cart, cartType, entries } = checkout;
  if (isCartContainsEGiftCard(entries)) return Boolean(cart.deliveryAddress?.email && cart.deliveryAddress.phone);
  if (cartType === CART_TYPE.BOPIS_ONLY) return true;
  if (!hasDeliveryAddress(cart) || isTooFast(checkout)) return false;
  return isReserved(checkout) || americanDelivery.isValid(cart.deliveryMode, checkout);
}

export const isComplete = (checkout: Checkout) =>
  (checkout.cartType === CART_TYPE.SHIP_ONLY || isPickupComplete(checkout)) &&
  isReceiverKnown(checkout.cart) &&
  (bringsAddress(checkout.paymentMode) || isDeliveryKnown(checkout));

const { ADD_INFORMATION, CONFIRM_PICK_UP, PROVIDE_PAYMENT, PROVIDE_SHIPPING, SELECT_DELIVERY } = trKeys.Checkout;

/** `isPaymentReady`: what the shopper has chosen to pay with is all there. */
export function rowsOf(checkout: Checkout, isPaymentReady: boolean): Row[] {
  const { cart, cartType, entries, paymentMode, paypalExpress } = checkout;
  const isSent = displayShippingAndDelivery(paymentMode, cartType);
  const isElectronic = isCartContainsEGiftCard(entries);
  const hasReceiver = isReceiverKnown(cart);
  const rows: [isShown: boolean, row: Row][] = [
    // PayPal's short way brings the address, unless that is missing or turns out to be wrong.
    [
      isSent &&
        !isElectronic &&
        (!paypalExpress || !hasDeliveryAddress(cart) || checkout.reservationFailure !== undefined),
      { name: 'shipping', missing: hasDeliveryAddress(cart) ? undefined : PROVIDE_SHIPPING },
    ],
    [isSent && isElectronic, { name: 'buyer', missing: isDeliveryKnown(checkout) ? undefined : ADD_INFORMATION }],
    // A wallet does not know whom it is for either.
    [
      isElectronic && (isSent || !hasReceiver),
      { name: 'eGiftCard', missing: hasReceiver ? undefined : trKeys.GIFT_CARD.GIFT_CARD_ENTER_VALID_EMAIL },
    ],
    [
      isSent && !isElectronic && !paypalExpress,
      { name: 'delivery', disabled: !isReserved(checkout), missing: isTooFast(checkout) ? SELECT_DELIVERY : undefined },
    ],
    [
      cartType !== CART_TYPE.SHIP_ONLY,
      { name: 'pickup', missing: isPickupComplete(checkout) ? undefined : CONFIRM_PICK_UP },
    ],
    [!hasNoGiftOptions(checkout), { name: 'gift' }],
    [true, { name: 'payment', missing: isPaymentReady ? undefined : PROVIDE_PAYMENT }],
    [true, { name: 'summary' }],
  ];
  return rows.flatMap(([isShown, row]) => (isShown ? row : []));
}

/** Free gifts count only once the shopper wants them and there are some. */
export function itemCount({ cart: { totalItems = 0 }, entries, reservationDetails }: Checkout) {
  const uncounted = entries.filter(
    (entry) =>
      entry.freeGift &&
      !(entry.fulfilled && findOrderFromReservation(entry, reservationDetails?.reservationItems)?.isAllocated),
  );
  return Math.max(totalItems - uncounted.length, 0);
}

/** A way that the bag has chosen stands, if it can be used. All others are chosen in the checkout itself. */
export function isModeKept({ newCCInfo, paymentMode, shop }: Checkout) {
  const kept: Partial<Record<string, boolean>> = {
    [PaymentMode.apple]: applePaySupported(shop.applepayEnabled),
    [PaymentMode.googlePay]: googlePaySupported(),
    [PaymentMode.paypal]: env.app.paypal.supported,
    [PaymentMode.newCC]: newCCInfo !== undefined,
    [PaymentMode.giftcard]: true,
    [PaymentMode.expressAndDefault]: true,
  };
  return kept[paymentMode] ?? false;
}
