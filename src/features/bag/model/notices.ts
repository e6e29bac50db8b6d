import { type Texts, trKeys } from '@/i18n';
import type { Cart } from '@/records/cart';

type Offered = Partial<Pick<Cart, 'potentialOrderPromotions' | 'deliveryCost'>>;

export type Notice = { about: string; text: string };

/** What the shopper is close to getting; else what he gets already. */
export function noticesOf({ potentialOrderPromotions = [], deliveryCost }: Offered, texts: Texts): Notice[] {
  if (potentialOrderPromotions.length > 0)
    return potentialOrderPromotions.flatMap(({ description: text, promotion }) =>
      text ? [{ about: promotion?.code ?? text, text }] : [],
    );
  const isFree = deliveryCost?.value === 0;
  return isFree ? [{ about: 'shipping', text: texts.string(trKeys.Bag.FREE_SHIPPING_NOTIFICATION) }] : [];
}
