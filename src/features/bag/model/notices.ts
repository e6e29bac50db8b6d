import { type Texts, trKeys } from '@/i18n';
import type { Cart } from '@/records/cart';

type PromotionData = Partial<Pick<Cart, 'potentialOrderPromotions' | 'deliveryCost'>>;

/**
 * Returns the texts of promotions that the bag nearly qualifies for. If there are none, returns the notice about free
 * shipping, or nothing if shipping has a price.
 */
export function getPromotionNotices(
  { potentialOrderPromotions = [], deliveryCost }: PromotionData,
  texts: Texts,
): string[] {
  if (potentialOrderPromotions.length > 0)
    return potentialOrderPromotions.flatMap(({ description }) => description || []);
  return deliveryCost?.value === 0 ? [texts.string(trKeys.Bag.FREE_SHIPPING_NOTIFICATION)] : [];
}
