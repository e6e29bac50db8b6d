import type { VellsClient } from '@/core/client';

export type CartOptions = {
  /** Leaves out the details that only the bag screen shows. */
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
