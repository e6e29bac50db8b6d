import type { VellsClient } from '@/core/client';

export type CartOptions = {
  /** Asks for fewer fields. They are enough to count the products in the bag. */
  miniCart?: boolean;
  recalculateCart?: boolean;
};

/** `guid` is "current" for a member's cart. */
export type CartQuery = CartOptions & { guid: string; isRetry?: boolean };

export const cartQuery = (client: VellsClient, { miniCart, recalculateCart, isRetry }: CartQuery) => ({
  fields: miniCart ? 'DEFAULT' : 'FULL',
  refreshCart: isRetry ? undefined : false,
  lang: client.getLanguageCode(),
  recalculateCart: recalculateCart || undefined,
});
