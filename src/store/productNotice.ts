import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { chainActionCreators } from './chains';
import type { Dispatch } from './scheme/record';
import { productInStockNotificationActionCreators } from './slices/catalogue';
import { getState } from './state';

/** The member will hear of it when the product is there again. Fails when the shop has not taken that down. */
export async function saveProductNotice(dispatch: Dispatch, productId: string): Promise<void> {
  // Whoever has just signed in is known to the store only now.
  const email = getState().user.data.uid;
  if (!productId || !email) throw createAndLogVellsError({ devNote: 'Nobody to tell, or nothing to tell of' });
  if (!getState().productInStockNotification?.[productId])
    productInStockNotificationActionCreators.initItem(dispatch, productId);
  const { saveProductInStockNotification } = chainActionCreators().productInStockNotification;
  const outcome = await saveProductInStockNotification(dispatch, productId, { productId, email });
  if (outcome !== true) throw outcome || createAndLogVellsError({ devNote: 'The shop has not taken it down' });
}

/** Asks once whether the member waits for the product already. */
export async function askForProductNotice(dispatch: Dispatch, productId: string): Promise<void> {
  const email = getState().user.data.uid;
  if (!productId || !email || getState().productInStockNotification?.[productId]) return;
  productInStockNotificationActionCreators.initItem(dispatch, productId);
  const { fetchProductInStockNotification } = chainActionCreators().productInStockNotification;
  // Who cannot be told, or has signed out meanwhile, can still ask to be notified.
  await fetchProductInStockNotification(dispatch, productId, { productId, email }).catch(ignore);
}
