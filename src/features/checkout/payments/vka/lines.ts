import { isCartContainsEGiftCard, isCartContainsGiftCard } from '@/commerce/entries';
import { checkAfterPayAvailabilty, PaymentMode } from '@/commerce/payment';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { afterPayEnabled } from '@/core/featureFlags';
import { env } from '@/env';
import type { Checkout } from '../../model/checkout';
import type { PaymentLineData } from '../types';

function isAfterpayOffered({ cart, shop: { afterPayConfig } }: Checkout) {
  const { minimumAmount, maximumAmount } = afterPayConfig ?? {};
  return (
    afterPayEnabled() &&
    checkAfterPayAvailabilty(Number(minimumAmount), Number(maximumAmount), cart.totalPriceWithTax?.value)
  );
}

/** No gift card is applied to the bag. */
export const hasNoGiftCardApplied = ({ cart }: Checkout) => cart.totalPriceWithTaxMinusGiftCard?.value === undefined;

/**
 * Returns the payment methods for this bag. Wallets and Afterpay can only pay the full amount, and some of them cannot
 * buy gift cards.
 */
export function getAmericanPaymentLines(checkout: Checkout): PaymentLineData[] {
  const { entries, newCCInfo, offered, savedCards, shop, venmoInfo } = checkout;
  const isWhole = hasNoGiftCardApplied(checkout);
  const isElectronic = isCartContainsEGiftCard(entries);
  const isMoney = isElectronic || isCartContainsGiftCard(entries);
  const isVenmoKnown = Boolean(venmoInfo?.user);
  const lines: [isOffered: boolean | undefined, ...lines: PaymentLineData[]][] = [
    [offered.venmo && isVenmoKnown, { mode: PaymentMode.venmo }],
    [newCCInfo !== undefined, { mode: PaymentMode.newCC, isDefault: newCCInfo?.defaultPayment }],
    [
      true,
      ...savedCards.map((card) => ({ mode: PaymentMode.expressAndDefault, card, isDefault: card.defaultPayment })),
    ],
    [true, { mode: PaymentMode.newCardForm }],
    [applePaySupported(shop.applepayEnabled) && isWhole && !isElectronic, { mode: PaymentMode.apple }],
    [env.app.paypal.supported, { mode: PaymentMode.paypal }],
    [offered.venmo && !isVenmoKnown, { mode: PaymentMode.venmo }],
    [googlePaySupported() && isWhole, { mode: PaymentMode.googlePay }],
    [isAfterpayOffered(checkout) && isWhole && !isMoney, { mode: PaymentMode.afterPay }],
  ];
  return lines.flatMap(([isOffered, ...some]) => (isOffered ? some : []));
}
