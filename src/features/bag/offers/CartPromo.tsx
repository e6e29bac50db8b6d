import type { RefObject } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = {
  /** The page's scroll view. */
  parentRef: RefObject<ScrollViewInstance | null>;
  /** Opens another screen without making the bag load again when the shopper comes back. */
  navWithoutReload: (open: () => unknown) => void;
};

/** Promotion codes and cards, of the generation that the shop has switched on. */
export const CartPromotions = (_: Props) => <NotBuilt name="CartPromotions" />;
