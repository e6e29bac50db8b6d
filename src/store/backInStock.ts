import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { chainActionCreators } from './chains';
import type { Dispatch } from './scheme/record';
import { productInStockNotificationActionCreators } from './slices/catalogue';
import { getState } from './state';

/** Requests an e-mail for when the product is back in stock. Rejects if the shop has not saved the request. */
export async function requestBackInStockEmail(dispatch: Dispatch, productId: string): Promise<void> {
  // The e-mail address is read only now, because the member may have just signed in.
  const email = getState().user.data.uid;
  if (!productId || !email) throw createAndLogVellsError({ devNote: 'Nobody to tell, or nothing to tell of' });
  if (!getState().productInStockNotification?.[productId])
    productInStockNotificationActionCreators.initItem(dispatch, productId);
  const { saveProductInStockNotification } = chainActionCreators().productInStockNotification;
  const outcome = await saveProductInStockNotification(dispatch, productId, { productId, email });
  if (outcome !== true) throw outcome || createAndLogVellsError({ devNote: 'The shop has not taken it down' });
}

/**
 * Finds out whether the member has already requested a back-in-stock e-mail for the product. Checks each product only
 * once, even if the check fails.
 */
export async function checkBackInStockRequest(dispatch: Dispatch, productId: string): Promise<void> {
  const email = getState().user.data.uid;
  if (!productId || !email || getState().productInStockNotification?.[productId]) return;
  productInStockNotificationActionCreators.initItem(dispatch, productId);
  const { fetchProductInStockNotification } = chainActionCreators().productInStockNotification;
  // A failed check is ignored, because the shopper can still request the e-mail.
  await fetchProductInStockNotification(dispatch, productId, { productId, email }).catch(ignore);
}
