import type { VellsClient } from '@/core/client';

export type CartOptions = {
  /** Without the details that only the bag's own screen shows. */
  miniCart?: boolean;
  recalculateCart?: boolean;
};

/** Members' carts are "current". */
export type CartQuery = CartOptions & { guid: string };

export const cartQuery = (client: VellsClient, { miniCart, recalculateCart }: CartQuery) => ({
  fields: miniCart ? 'DEFAULT' : 'FULL',
  refreshCart: false,
  lang: client.getLanguageCode(),
  recalculateCart: recalculateCart || undefined,
});
