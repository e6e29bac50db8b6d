import { CardType, PaymentOption } from '@/commerce/cards';
import { PaymentMode } from '@/commerce/payment';
import type { Details } from './records';

type Paid = NonNullable<Details['billingInfo']>[number];

const options: Readonly<Record<string, string>> = {
  [PaymentOption.CREDIT_CARD]: PaymentMode.expressAndDefault,
  [PaymentOption.GIFT_CARD]: PaymentMode.giftcard,
  [PaymentOption.AFTERPAY]: PaymentMode.afterPay,
  [PaymentOption.PAYPAL]: PaymentMode.paypal,
  [PaymentOption.VENMO]: PaymentMode.venmo,
};

/** Among the other ways, these go by what stands in place of a card's brand. */
const others: Readonly<Record<string, string>> = {
  [CardType.KLARNA]: PaymentMode.klarna,
  [CardType.KLARNA_PAY_NOW]: PaymentMode.klarnaPayNow,
  [CardType.KLARNA_SLICE_IT]: PaymentMode.klarnaPayOverTime,
  [CardType.SOFORT]: PaymentMode.sofort,
  [CardType.IDEAL]: PaymentMode.ideal,
  [CardType.EPS]: PaymentMode.eps,
  [CardType.DOTPAY]: PaymentMode.dotpay,
};

/** As the checkout calls the way in which an order was paid. Nothing for one that nobody knows. */
export function getPaymentMode({ paymentOption = '', cardCardType = '' }: Paid): string | undefined {
  const option = paymentOption.toUpperCase();
  if (!option) return undefined;
  const isCard = option === PaymentOption.CREDIT_CARD;
  if (cardCardType === CardType.APPLEPAY && (isCard || !Object.hasOwn(options, option))) return PaymentMode.apple;
  return option === PaymentOption.OTHERS ? others[cardCardType] : options[option];
}

/** For the row that draws it. */
export const paymentDetails = ({ cardCardType = ' ', cardAccountNumber }: Paid) => ({
  cardType: { code: cardCardType.replace('_', '') },
  cardNumber: cardAccountNumber,
});
