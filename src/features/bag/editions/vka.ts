import {
  CART_TYPE,
  cartWithEGCWithOtherItem,
  getCartPreferredStoreId,
  isBopisOnlyCart,
  isCartContainsEGiftCard,
  isEGiftCardItem,
  isGiftCardItem,
} from '@/commerce/entries';
import { hasGiftCardEntry } from '@/commerce/gifts';
import { PaymentMode, showPaypalCTA } from '@/commerce/payment';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { VellsClient } from '@/core/client';
import { bopisEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { vkaDataSource } from '@/data';
import { trKeys } from '@/i18n';
import { actionCreators, type Dispatch, getState, vkaFlows } from '@/store';
import { similarProducts } from '@/ui/products';
import { byDelivery } from '../model/groups';
import { americanProblem } from '../model/problems';
import type { BagEdition } from './types';

const { addresses, cart, favorites, giftCard, shopTheStore } = vkaFlows;
const entriesNow = () => getState().cart.data.entries ?? [];

/** Members find their default address in the bag. */
async function takeDefaultAddress(dispatch: Dispatch) {
  const { deliveryAddress } = getState().cart.data;
  if (VellsClient.getInstance().isGuestUser() || deliveryAddress || isBopisOnlyCart(entriesNow())) return;
  const saved = await addresses.fetchSavedAddresses(dispatch);
  const address = saved.addresses?.find(({ defaultAddress }) => defaultAddress);
  if (address) await cart.setShippingAddress(dispatch, { address });
}

/** Gift wrap belongs to one checkout: whoever comes back to the bag chooses anew. */
async function unwrap(dispatch: Dispatch) {
  if (!hasGiftCardEntry(entriesNow()) || isCartContainsEGiftCard(entriesNow())) return;
  await cart.updateRemoveGiftCardAndMessage(dispatch, { hasGiftWrap: false });
  await cart.fetchCart(dispatch);
}

async function findStore(dispatch: Dispatch) {
  const { shopTheStore: known, user } = getState();
  if (user.data.uid && !known?.data.preferredStore) await shopTheStore.fetchPreferredStore(dispatch);
}

/** The shopper can order without any of it. */
const attempt =
  (...steps: ((dispatch: Dispatch) => Promise<unknown>)[]) =>
  (dispatch: Dispatch) =>
    Promise.all(steps.map((step) => step(dispatch).catch(ignore)));

async function checkStock(dispatch: Dispatch) {
  const entries = entriesNow();
  const goods = entries.filter(({ product }) => !isGiftCardItem(product) && !isEGiftCardItem(product));
  if (goods.length === 0 || isCartContainsEGiftCard(entries))
    return actionCreators.cart.setMultiAvailability(dispatch, []);
  const storeId = getCartPreferredStoreId(entries) ?? getState().shopTheStore?.data.preferredStore?.storeId;
  await cart.multiAvailabilityCheck(dispatch, { entries: goods, storeId });
  if (!isBopisOnlyCart(entries)) return;
  await cart.markDeliveryBopisOnly(dispatch, { refreshCart: false });
  await cart.fetchCart(dispatch);
}

/** How the bag is to be sent has to be something that it can be sent by. */
async function settleDelivery(dispatch: Dispatch) {
  await cart.setDeliveryModes(dispatch);
  if (!bopisEnabled() && entriesNow().length > 0 && isBopisOnlyCart(entriesNow())) {
    await cart.updateToDelivery(dispatch);
    await cart.fetchCart(dispatch);
    await cart.setDeliveryModes(dispatch);
  }
  if (entriesNow().some(({ deliveryMode }) => deliveryMode?.code === 'same-day-delivery'))
    await cart.setDeliveryMode(dispatch, { modeId: 'ground-net' });
}

export const vka: BagEdition = {
  groups: byDelivery,
  row: { price: 'levels', extras: ['giftNotes', 'shipOrPickup', 'notify', 'fewLeft'] },
  totals: ['subtotal', 'discount', 'shipping', 'tax', 'total'],
  hasGifts: true,
  hasInstalments: true,
  returns: {
    label: trKeys.Bag.EASY_RETURNS_AND_EXCHANGES,
    open: () => navShowModal({ name: 'ExchangeReturnsScreen' }),
  },
  problemOf: americanProblem,
  load: attempt(takeDefaultAddress, unwrap, findStore),
  checkStock,
  remove: cart.removeCartItem,
  moveToFavourites: (dispatch, code, { cartIndex }) => favorites.addFavoriteFromCart(dispatch, code, cartIndex),

  async recommend(entries) {
    const pc9s = entries.map(({ product }) => extractPC9FromPC13(product.code));
    return similarProducts(await vkaDataSource.recommendation.fetchPDPRecommendation({ pc9s }));
  },

  isForMembers: true,
  wallets: ({ shop, availabilities, reservationDetails, entries }) => [
    ...(applePaySupported(shop.applepayEnabled) && !isCartContainsEGiftCard(entries) ? (['apple'] as const) : []),
    ...(googlePaySupported() ? (['googlePay'] as const) : []),
    ...(showPaypalCTA(availabilities, reservationDetails, entries) ? (['paypal'] as const) : []),
  ],
  needsPopup: ({ cartType }) => cartType !== CART_TYPE.SHIP_ONLY,
  async prepare(dispatch, way) {
    if (cartWithEGCWithOtherItem(entriesNow())) return false;
    if ((way === 'checkout' || way === 'paypal') && getState().cart.data.additionalPaymentInfos?.length)
      await giftCard.removeGiftCard(dispatch).catch(ignore);
    await settleDelivery(dispatch);
    if (way === 'checkout') actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    return true;
  },
  tidyUp: attempt(takeDefaultAddress, unwrap),
  closesAfterOrder: true,
  closesInTab: false,
};
