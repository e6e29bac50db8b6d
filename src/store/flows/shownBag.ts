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
import { fetchCartChainActionCreator, readCart } from './cart';
import { shopTheStoreUpdateCartChainActionCreators } from './stores';

/** What is bought, and in which store it waits. A free gift comes and goes by itself. */
const goodsOf = ({ entries = [] }: CartData) =>
  entries.flatMap(({ deliveryPointOfService, freeGift, product, quantity }) =>
    freeGift ? [] : [product.code, quantity, deliveryPointOfService?.name],
  );

/** Another size may cost the same. */
export const hasSameGoods = (now: CartData, shown: CartData) => isEqual(goodsOf(now), goodsOf(shown));

/** The goods, what they cost, and what is left to pay: a gift card that pays for everything pays for more, too. */
const boughtFor = (bag: CartData) => [
  bag.totalPriceWithTax?.value,
  (bag.totalPriceWithTaxMinusGiftCard ?? bag.totalPriceWithTax)?.value,
  ...goodsOf(bag),
];

/** Tells one purchase from another, and nobody what is bought or where it goes. */
export function printOf(bag: CartData): string {
  // What is picked up goes nowhere, whatever address the bag has.
  const { line1, line2, town, postalCode } = (!isBopisOnlyCart(bag.entries) && bag.deliveryAddress) || {};
  const place = [line1, line2, town, postalCode].map((text) => text?.trim() || '');
  return md5(JSON.stringify([bag.guid, place, boughtFor(bag)]));
}

/** Whether another phone has made another purchase of the bag meanwhile. Where nobody can tell, it has not. */
export const hasChanged = (bag: CartData): Promise<boolean> =>
  vellsDataSource.cart.fetchCart().then(
    (now) => now !== undefined && printOf(now) !== printOf(bag),
    () => false,
  );

/** Who gets what is no parcel, and what is written to him: the bag on another phone takes a greeting back. */
const receiversOf = ({ deliveryOrderGroups, entries, pickupInfo }: CartData) => [
  pickupInfo,
  giftWrapExtraInfo(entries),
  getGCExtraInfoFromCart(deliveryOrderGroups).recipientEmail,
];

/** Two saved cards. What else pays belongs to the device on which it was agreed. */
const hasOtherCard = ({ paymentInfo: now }: CartData, { paymentInfo: shown }: CartData) =>
  Boolean(now?.saved && shown?.saved) && now?.id !== shown?.id;

const storesOf = ({ entries = [] }: CartData) =>
  uniq(entries.flatMap((entry) => extractStoreIdFromCartItem(entry) ?? []));

/** Another phone may have chosen another store. What is picked up waits in the one that the bag shows for all of it. */
export async function gatherPickups(dispatch: Dispatch): Promise<void> {
  const [storeId = '', ...others] = storesOf(getState().cart.data);
  if (others.length === 0) return;
  await shopTheStoreUpdateCartChainActionCreators(dispatch, { storeId });
  await fetchCartChainActionCreator(dispatch);
}

/**
 * Whether the shop would order what the shopper has before him: another device of his may have changed the bag since it
 * was read. A bag that is gone may have become an order, which whoever places it finds out.
 */
export async function isAsShown(shown: CartData): Promise<boolean> {
  const cart = await readCart();
  if (cart.guid !== shown.guid) return true;
  // An order whose answer gets lost is looked for by its number.
  if (cart.allocatedOrderNumber !== shown.allocatedOrderNumber) runtime.keepCart(cart);
  return (
    storesOf(cart).length < 2 &&
    isEqual(boughtFor(cart), boughtFor(shown)) &&
    isEqual(receiversOf(cart), receiversOf(shown)) &&
    isSameAddress(cart.deliveryAddress ?? {}, shown.deliveryAddress ?? {}) &&
    !hasOtherCard(cart, shown)
  );
}
