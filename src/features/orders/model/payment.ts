import findKey from 'lodash/findKey';
import { PaymentOption } from '@/commerce/cards';
import { PaymentMode } from '@/commerce/payment';
import { CardType, paymentMethods } from '@/commerce/paymentMethods';
import type { Details } from './records';

type OrderPayment = NonNullable<Details['billingInfo']>[number];

const paymentModesByOption: Readonly<Record<string, string>> = {
  [PaymentOption.CREDIT_CARD]: PaymentMode.expressAndDefault,
  [PaymentOption.GIFT_CARD]: PaymentMode.giftcard,
  [PaymentOption.AFTERPAY]: PaymentMode.afterPay,
  [PaymentOption.PAYPAL]: PaymentMode.paypal,
  [PaymentOption.VENMO]: PaymentMode.venmo,
};

/** Returns the payment method under the name that the checkout uses for it. Undefined if the method is unknown. */
export function getPaymentMode({ paymentOption = '', cardCardType = '' }: OrderPayment): string | undefined {
  const option = paymentOption.toUpperCase();
  if (!option) return undefined;
  const isCard = option === PaymentOption.CREDIT_CARD;
  if (cardCardType === CardType.APPLEPAY && (isCard || !Object.hasOwn(paymentModesByOption, option)))
    return PaymentMode.apple;
  // For the payment option "OTHERS", `cardCardType` contains the payment method instead of the brand of a card.
  if (option === PaymentOption.OTHERS) return findKey(paymentMethods.vke, ['cardType', cardCardType]);
  return paymentModesByOption[option];
}

/** Converts a payment for the prop `expressPaymentDetails` of `PaymentDetailsUI`. */
export const paymentDetails = ({ cardCardType = ' ', cardAccountNumber }: OrderPayment) => ({
  cardType: { code: cardCardType.replace('_', '') },
  cardNumber: cardAccountNumber,
});
