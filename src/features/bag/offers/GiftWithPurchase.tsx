import type { Cart, CartEntry } from '@/records/cart';
import { NotBuilt } from '@/ui/NotBuilt';

/** Gifts that the bag is close to. */
export const GiftWithPurchaseOffer = (_: Pick<Partial<Cart>, 'potentialOrderPromotions'>) => (
  <NotBuilt name="GiftWithPurchaseOffer" />
);

type Gift = {
  entry: CartEntry;
  /** There is none left. */
  gwpOOS: boolean;
  fetchMultiAvailability: () => Promise<unknown>;
};

/** The gift in the bag, which the shopper may refuse. */
export const GiftWithPurchaseItem = (_: Gift) => <NotBuilt name="GiftWithPurchaseItem" />;

/** Says that the gift has run out, until the shopper closes it. */
export const GiftWithPurchaseOOS = (_: Pick<Gift, 'entry'>) => <NotBuilt name="GiftWithPurchaseOOS" />;
