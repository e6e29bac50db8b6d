import type { RefObject } from 'react';
import { isPromoV2Enabled } from '@/core/featureFlags';
import { edition } from '@/env';
import type { ScrollViewInstance } from '@/platform/ui';
import { useAppSelector } from '@/store';
import type { Bag } from '../model/bag';
import { CartPromoContainer } from './PromoCodes';
import { CartPromoV2 } from './PromoSection';

export type PromotionProps = {
  cart: Bag['cart'];
  /** The page's scroll view. */
  parentRef: RefObject<ScrollViewInstance | null>;
  /** Opens another screen without making the bag load again when the shopper comes back. */
  navWithoutReload: (open: () => unknown) => unknown;
};

/** The section for promo codes, with promotion cards if the shop uses them. */
export function CartPromotions(props: PromotionProps) {
  const hasCards = useAppSelector(({ baseStore }) => isPromoV2Enabled(baseStore.data.features));
  return hasCards || edition().displayPromoUtilities ? <CartPromoV2 {...props} /> : <CartPromoContainer {...props} />;
}
