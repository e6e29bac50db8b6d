import { trimCardNumber } from '@/commerce/cards';
import type { Checkout } from './checkout';

/** The bag keeps a copy of its card, perhaps with another id, even after the member has removed the card. */
export const isListed = ({ cart: { paymentInfo }, savedCards }: Checkout) =>
  savedCards.some(({ cardNumber }) => trimCardNumber(cardNumber) === trimCardNumber(paymentInfo?.cardNumber));
