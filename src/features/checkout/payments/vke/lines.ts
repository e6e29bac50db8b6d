import sortBy from 'lodash/sortBy';
import { validateExpiration } from '@/commerce/cards';
import { paymentIndex } from '@/commerce/europeanPayments';
import { isKlarnaForPickupPoint, PaymentMode } from '@/commerce/payment';
import { paymentMethods } from '@/commerce/paymentMethods';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import type { Checkout } from '../../model/checkout';
import type { PaymentLineData } from '../types';

const { apple, expressAndDefault, googlePay, newCC } = PaymentMode;

function isOffered(mode: string, { cart: { deliveryAddress }, offered, shop }: Checkout) {
  // With a wallet, the shopper chooses an address from the wallet, so the order cannot go to a pickup point.
  if (mode === googlePay) return googlePaySupported() && !deliveryAddress?.cnC;
  if (mode === apple) return applePaySupported(shop.applepayEnabled) && !deliveryAddress?.cnC;
  if (mode === newCC) return true;
  const { paymentMethods = [], paymentTypes = [] } = offered;
  const isKnown = paymentTypes.includes(mode) || paymentMethods.some(({ type }) => type === mode);
  return isKnown && !isKlarnaForPickupPoint(mode, deliveryAddress);
}

/** Payment methods that are popular in the country come first. */
export function getEuropeanPaymentLines(checkout: Checkout): PaymentLineData[] {
  const lines: PaymentLineData[] = [
    ...Object.keys(paymentMethods.vke).flatMap((mode) => (isOffered(mode, checkout) ? { mode } : [])),
    ...checkout.savedCards.map((card) => ({
      mode: expressAndDefault,
      card,
      isDefault: card.defaultPayment,
      disabled: !validateExpiration(card),
    })),
  ];
  return sortBy(lines, ({ mode }) => paymentIndex(mode, checkout.shop.country?.isocode));
}
