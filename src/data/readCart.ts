import type { VellsClient } from '@/core/client';

export type CartOptions = {
  /** Leaves out the details that only the bag screen shows. */
  miniCart?: boolean;
  recalculateCart?: boolean;
};

/** `guid` is "current" for a member's cart. */
export type CartQuery = CartOptions & { guid: string };

export const cartQuery = (client: VellsClient, { miniCart, recalculateCart }: CartQuery) => ({
  fields: miniCart ? 'DEFAULT' : 'FULL',
  refreshCart: false,
  lang: client.getLanguageCode(),
  recalculateCart: recalculateCart || undefined,
});
