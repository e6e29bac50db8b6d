import { trimCardNumber } from '@/commerce/cards';
import type { Checkout } from './checkout';

/**
 * Whether the card of the bag is still among the saved cards. The bag keeps its own copy, perhaps with another ID, even
 * after the member has removed the card.
 */
export const isBagCardSaved = ({ cart: { paymentInfo }, savedCards }: Checkout) =>
  savedCards.some(({ cardNumber }) => trimCardNumber(cardNumber) === trimCardNumber(paymentInfo?.cardNumber));
