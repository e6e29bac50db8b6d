import { isBillablePayment } from '@/commerce/europeanPayments';
import { displayShippingAndDelivery, PaymentMode } from '@/commerce/payment';
import { applePaySupported } from '@/commerce/walletSupport';
import { trKeys } from '@/i18n';
import { europeanDelivery } from '../editions/delivery';
import type { OverviewRow } from '../editions/types';
import type { Checkout } from './checkout';
import { isFullyReserved } from './reservation';

export const isReserved = (checkout: Checkout) =>
  checkout.reservationDetails?.allocatedOrderNumber === checkout.cart.allocatedOrderNumber && isFullyReserved(checkout);

/**
 * Whether everything except the payment is complete. Wallets provide the address, so nothing else is needed. For a
 * payment on a bank's page, an address and a delivery mode are enough: problems with the reservation only appear after a
 * press on the order button.
 */
export function isComplete(checkout: Checkout) {
  const { cart, paymentMode } = checkout;
  if (!displayShippingAndDelivery(paymentMode)) return true;
  if (!cart.deliveryAddress || checkout.isDeliveryModeMissing) return false;
  const isPaidOnPage = isBillablePayment(paymentMode) && paymentMode !== PaymentMode.newCC;
  return isPaidOnPage || (isReserved(checkout) && europeanDelivery.isValid(cart.deliveryMode, checkout));
}

const { PROVIDE_SHIPPING, PROVIDE_PAYMENT, SELECT_DELIVERY } = trKeys.Checkout;

/**
 * Returns the rows of the overview. `isPaymentReady`: the selected payment method has all the details that it needs.
 */
export function getRows(checkout: Checkout, isPaymentReady: boolean): OverviewRow[] {
  const parcel: OverviewRow[] = [
    { name: 'shipping', missing: checkout.cart.deliveryAddress ? undefined : PROVIDE_SHIPPING },
    {
      name: 'delivery',
      disabled: !isReserved(checkout) || checkout.isOutOfReach,
      missing: europeanDelivery.isValid(checkout.cart.deliveryMode, checkout) ? undefined : SELECT_DELIVERY,
    },
  ];
  return [
    ...(displayShippingAndDelivery(checkout.paymentMode) ? parcel : []),
    { name: 'payment', missing: isPaymentReady ? undefined : PROVIDE_PAYMENT },
    { name: 'summary' },
  ];
}

/** Whether the payment method stays selected when the checkout opens. If not, the checkout selects a saved card. */
export function isPaymentModeKept({ adyenCardInfo, cart, paymentMode, shop }: Checkout) {
  if (paymentMode === PaymentMode.apple)
    return applePaySupported(shop.applepayEnabled) && cart.deliveryAddress?.cnC !== true;
  if (paymentMode === PaymentMode.newCC) return adyenCardInfo?.type === PaymentMode.scheme;
  return paymentMode === PaymentMode.expressAndDefault;
}
