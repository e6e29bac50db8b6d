import orderBy from 'lodash/orderBy';
import type { PaymentInfo } from '@/records/payment';

const toFullYear = (year: string) => Number(year.length === 2 ? `20${year}` : year);

/** Returns the default card as `defaultCard`, and the other cards with the latest expiry date first. */
export function sortCards(cards: PaymentInfo[] = []) {
  const defaultCard = cards.find(({ defaultPayment }) => defaultPayment);
  const others = orderBy(
    cards.filter((card) => card !== defaultCard),
    [({ expiryYear }) => (expiryYear ? toFullYear(expiryYear) : 0), ({ expiryMonth }) => Number(expiryMonth ?? 1)],
    ['desc', 'desc'],
  );
  return { defaultCard, others };
}
