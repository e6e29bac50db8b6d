import { trimCardNumber } from '@/commerce/cards';
import type { Checkout } from './checkout';

/**
 * Whether the card of the bag is still among the saved cards. The bag has its own copy of the card, which may have
 * another ID, so this compares the card numbers.
 */
export const isBagCardSaved = ({ cart: { paymentInfo }, savedCards }: Checkout) =>
  savedCards.some(({ cardNumber }) => trimCardNumber(cardNumber) === trimCardNumber(paymentInfo?.cardNumber));
