import isEqual from 'lodash/isEqual';
import uniq from 'lodash/uniq';
import { isSameAddress } from '@/commerce/addressRules';
import { extractStoreIdFromCartItem, isBopisOnlyCart } from '@/commerce/entries';
import { getGCExtraInfoFromCart, giftWrapExtraInfo } from '@/commerce/gifts';
import { runtime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { md5 } from '@/platform/crypto';
import type { Dispatch } from '../scheme/record';
import type { CartData } from '../slices/cart';
import { getState } from '../state';
import { fetchCartChainActionCreator, fetchCurrentCart } from './cart';
import { shopTheStoreUpdateCartChainActionCreators } from './stores';

/**
 * The products with quantity and pickup store. Free gifts are left out, because the shop adds and removes them itself.
 */
const getProducts = ({ entries = [] }: CartData) =>
  entries.flatMap(({ deliveryPointOfService, freeGift, product, quantity }) =>
    freeGift ? [] : [product.code, quantity, deliveryPointOfService?.name],
  );

/** Compares the products and not only the price, because another size may cost the same. */
export const hasSameProducts = (newBag: CartData, shownBag: CartData) =>
  isEqual(getProducts(newBag), getProducts(shownBag));

/**
 * The products, their price and the amount left to pay. The price is needed, too: if a gift card covers everything,
 * nothing is left to pay, even if the price has changed.
 */
const getProductsAndPrice = (bag: CartData) => [
  bag.totalPriceWithTax?.value,
  (bag.totalPriceWithTaxMinusGiftCard ?? bag.totalPriceWithTax)?.value,
  ...getProducts(bag),
];

/**
 * Returns a fingerprint of the purchase. It changes if the products, their price or the address change, but reveals
 * none of them.
 */
export function getBagFingerprint(bag: CartData): string {
  // The address does not matter if everything is picked up.
  const { line1, line2, town, postalCode } = (!isBopisOnlyCart(bag.entries) && bag.deliveryAddress) || {};
  const place = [line1, line2, town, postalCode].map((text) => text?.trim() || '');
  return md5(JSON.stringify([bag.guid, place, getProductsAndPrice(bag)]));
}

/**
 * Resolves to true if the bag was changed on another phone in the meantime. A bag that cannot be read counts as
 * unchanged.
 */
export const hasBagChanged = (bag: CartData): Promise<boolean> =>
  vellsDataSource.cart.fetchCart().then(
    (now) => now !== undefined && getBagFingerprint(now) !== getBagFingerprint(bag),
    () => false,
  );

/**
 * The pickup person, the gift message and the recipient of an e-gift card, which may have been changed on another
 * phone.
 */
const getRecipients = ({ deliveryOrderGroups, entries, pickupInfo }: CartData) => [
  pickupInfo,
  giftWrapExtraInfo(entries),
  getGCExtraInfoFromCart(deliveryOrderGroups).recipientEmail,
];

/**
 * True if a different saved card was chosen on another phone. Other payment methods are not compared, because each
 * phone has its own choice.
 */
const hasDifferentSavedCard = ({ paymentInfo: newPayment }: CartData, { paymentInfo: shownPayment }: CartData) =>
  Boolean(newPayment?.saved && shownPayment?.saved) && newPayment?.id !== shownPayment?.id;

const getPickupStoreIds = ({ entries = [] }: CartData) =>
  uniq(entries.flatMap((entry) => extractStoreIdFromCartItem(entry) ?? []));

/**
 * Moves all pickups to a single store, because the bag can show only one. Another phone may have chosen a different
 * store for some products.
 */
export async function movePickupsToOneStore(dispatch: Dispatch): Promise<void> {
  const [storeId = '', ...others] = getPickupStoreIds(getState().cart.data);
  if (others.length === 0) return;
  await shopTheStoreUpdateCartChainActionCreators(dispatch, { storeId });
  await fetchCartChainActionCreator(dispatch);
}

/**
 * Resolves to true if the shop's bag still matches `shownBag`, and to false if another phone has changed it. Also
 * resolves to true if the bag no longer exists: it may have become an order, which the app finds when it tries to pay.
 */
export async function isBagAsShown(shownBag: CartData): Promise<boolean> {
  const cart = await fetchCurrentCart();
  if (cart.guid !== shownBag.guid) return true;
  // After a lost answer, the app looks for the order by this number. So the new number must be stored.
  if (cart.allocatedOrderNumber !== shownBag.allocatedOrderNumber) runtime.setCart(cart);
  return (
    getPickupStoreIds(cart).length < 2 &&
    isEqual(getProductsAndPrice(cart), getProductsAndPrice(shownBag)) &&
    isEqual(getRecipients(cart), getRecipients(shownBag)) &&
    isSameAddress(cart.deliveryAddress ?? {}, shownBag.deliveryAddress ?? {}) &&
    !hasDifferentSavedCard(cart, shownBag)
  );
}
