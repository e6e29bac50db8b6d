import type { PaymentInfo } from '@/records/payment';

/** How a placed order was paid. */
export const PaymentOption = {
  CREDIT_CARD: 'CREDIT_CARD',
  PAYPAL: 'PAYPAL',
  GIFT_CARD: 'GIFT_CARD',
  AFTERPAY: 'AFTERPAY',
  OTHERS: 'OTHERS',
  VENMO: 'VENMO',
} as const;

export const getCardLast4Digit = (number = '') => number.slice(-4);

/**
 * Returns the digits after the last "x" or "*" of a masked number. Never more than four, even if the number is not
 * masked.
 */
export const trimCardNumber = (number: string | number = '') =>
  String(number)
    .toLowerCase()
    .replace(/.*[x*]/, '')
    .slice(-4);

/** A card is valid until the end of its expiry month. */
export const isExpired = (month: number, year: number) => new Date(year, month) < new Date();

/** A card without a readable expiry date counts as valid. */
export function validateExpiration({ expiryMonth, expiryYear }: Pick<PaymentInfo, 'expiryMonth' | 'expiryYear'>) {
  const year = expiryYear || '2099';
  return !isExpired(Number(expiryMonth || '01'), Number(year.length === 2 ? `20${year}` : year));
}
