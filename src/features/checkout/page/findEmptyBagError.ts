import { createAndLogVellsError } from '@/core/errors';
import { tr, trKeys } from '@/i18n';
import { getState } from '@/store';

/**
 * Returns an error if the bag is empty, because the checkout then cannot continue. Another phone may have emptied the
 * bag or ordered it.
 */
export function findEmptyBagError() {
  if (getState().cart.data.entries?.length) return undefined;
  const uiMessageOverwrite = tr.string(trKeys.Bag.YOUR_BAG_IS_EMPTY);
  return createAndLogVellsError({ devNote: 'Emptied elsewhere', errorType: 'CartNotFound', uiMessageOverwrite });
}
