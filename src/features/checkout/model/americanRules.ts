import { CART_TYPE, isCartContainsEGiftCard, isCartContainsGiftCard } from '@/commerce/entries';
import { hasDeliveryAddress, isEGiftCardRecipientKnown } from '@/commerce/gifts';
import { displayShippingAndDelivery, PaymentMode } from '@/commerce/payment';
import { findOrderFromReservation } from '@/commerce/reservations';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { env } from '@/env';
import { hasNoGiftOptions } from '@/features/bag';
import { trKeys } from '@/i18n';
import { americanDelivery } from '../editions/delivery';
import type { OverviewRow } from '../editions/types';
import type { Checkout } from './checkout';
import { hasSoldOutGift } from './missingGift';
import { isFullyReserved } from './reservation';

/**
 * Whether the pickup details are complete: the store must know who picks up the order, and how to reach that person.
 * Curbside pickup must not be selected if the store does not offer it.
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
    // Gift cards are not reserved, and an order is possible without a free gift that is out of stock.
    isCartContainsGiftCard(entries) ||
    hasSoldOutGift(checkout)
  );
}

const canProvideAddress = (mode: string) => mode === PaymentMode.apple || mode === PaymentMode.googlePay;

/**
 * Whether the shopper must choose a delivery mode: none is selected, or the selected one is too fast for pre-orders, or
 * for products that a store ships. The shopper must not pay for a speed that the shop cannot offer. If there is no
 * other mode, the order is still possible.
 */
const needsOtherDelivery = (checkout: Checkout) =>
  !checkout.paypalExpress &&
  !americanDelivery.isValid(checkout.cart.deliveryMode, checkout) &&
  checkout.deliveryModes.some((mode) => americanDelivery.isValid(mode, checkout));

function isDeliveryComplete(checkout: Checkout) {
  const { cart, cartType, entries } = checkout;
  if (isCartContainsEGiftCard(entries)) return Boolean(cart.deliveryAddress?.email && cart.deliveryAddress.phone);
  if (cartType === CART_TYPE.BOPIS_ONLY) return true;
  if (!hasDeliveryAddress(cart) || checkout.isDeliveryModeMissing || needsOtherDelivery(checkout)) return false;
  return isReserved(checkout) || americanDelivery.isValid(cart.deliveryMode, checkout);
}

export const isComplete = (checkout: Checkout) =>
  (checkout.cartType === CART_TYPE.SHIP_ONLY || isPickupComplete(checkout)) &&
  isEGiftCardRecipientKnown(checkout.cart) &&
  (canProvideAddress(checkout.paymentMode) || isDeliveryComplete(checkout));

const { ADD_INFORMATION, CONFIRM_PICK_UP, PROVIDE_PAYMENT, PROVIDE_SHIPPING, SELECT_DELIVERY } = trKeys.Checkout;

/**
 * Returns the rows of the overview. `isPaymentReady`: the selected payment method has all the details that it needs.
 */
export function getRows(checkout: Checkout, isPaymentReady: boolean): OverviewRow[] {
  const { cart, cartType, entries, paymentMode, paypalExpress } = checkout;
  const isSent = displayShippingAndDelivery(paymentMode, cartType);
  const isElectronic = isCartContainsEGiftCard(entries);
  const hasReceiver = isEGiftCardRecipientKnown(cart);
  const rows: [isShown: boolean, row: OverviewRow][] = [
    // PayPal express provides the address, so the row only appears if the address is missing or cannot be used.
    [
      isSent &&
        !isElectronic &&
        (!paypalExpress ||
          !hasDeliveryAddress(cart) ||
          checkout.isOutOfReach ||
          checkout.reservationFailure !== undefined),
      { name: 'shipping', missing: hasDeliveryAddress(cart) ? undefined : PROVIDE_SHIPPING },
    ],
    [isSent && isElectronic, { name: 'buyer', missing: isDeliveryComplete(checkout) ? undefined : ADD_INFORMATION }],
    // With a wallet, the shopper still has to enter the recipient of an e-gift card, because the wallet does not know
    // it.
    [
      isElectronic && (isSent || !hasReceiver),
      { name: 'eGiftCard', missing: hasReceiver ? undefined : trKeys.GIFT_CARD.GIFT_CARD_ENTER_VALID_EMAIL },
    ],
    [
      isSent && !isElectronic && !paypalExpress,
      {
        name: 'delivery',
        disabled: !isReserved(checkout) || checkout.isOutOfReach,
        missing: checkout.isDeliveryModeMissing || needsOtherDelivery(checkout) ? SELECT_DELIVERY : undefined,
      },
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

/** Free gifts count only if the shopper has accepted them and they are in stock. */
export function countItems({ cart: { totalItems = 0 }, entries, reservationDetails }: Checkout) {
  const uncounted = entries.filter(
    (entry) =>
      entry.freeGift &&
      !(entry.fulfilled && findOrderFromReservation(entry, reservationDetails?.reservationItems)?.isAllocated),
  );
  return Math.max(totalItems - uncounted.length, 0);
}

/**
 * Whether the payment method stays selected when the checkout opens. If it is not in the list below, the shopper must
 * select it again.
 */
export function isPaymentModeKept({ newCCInfo, paymentMode, shop }: Checkout) {
  const isModeKept: Partial<Record<string, boolean>> = {
    [PaymentMode.apple]: applePaySupported(shop.applepayEnabled),
    [PaymentMode.googlePay]: googlePaySupported(),
    [PaymentMode.paypal]: env.app.paypal.supported,
    [PaymentMode.newCC]: newCCInfo !== undefined,
    [PaymentMode.giftcard]: true,
    [PaymentMode.expressAndDefault]: true,
  };
  return isModeKept[paymentMode] ?? false;
}
