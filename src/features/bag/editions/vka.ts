import { canShipTo } from '@/commerce/addressRules';
import { standardDeliveryMode } from '@/commerce/deliveryModes';
import {
  CART_TYPE,
  cartWithEGCWithOtherItem,
  getCartPreferredStoreId,
  isBopisOnlyCart,
  isCartContainsEGiftCard,
  isEGiftCardItem,
  isGiftCardItem,
  isGiftWrap,
} from '@/commerce/entries';
import { hasDeliveryAddress, hasGiftCardEntry, isEGiftCardRecipientKnown } from '@/commerce/gifts';
import { PaymentMode, showPaypalCTA } from '@/commerce/payment';
import { extractPC9FromPC13 } from '@/commerce/sizes';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { VellsClient } from '@/core/client';
import { bopisEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { createPersonGuard } from '@/core/person';
import { vkaDataSource } from '@/data';
import { trKeys } from '@/i18n';
import { actionCreators, type Dispatch, getState, vkaFlows } from '@/store';
import { movePickupsToOneStore } from '@/store/flows/bagComparison';
import { queueBagChange } from '@/store/flows/cart';
import { toRecommendedProducts } from '@/ui/products';
import { dropGiftCard } from '../dropGiftCard';
import { groupByDelivery } from '../model/groups';
import { findAmericanProblem } from '../model/problems';
import type { BagEdition } from './types';

const { addresses, cart, favorites, shopTheStore } = vkaFlows;
const getEntries = () => getState().cart.data.entries ?? [];

function isAddressMissing() {
  const { data } = getState().cart;
  const isSent = data.entries === undefined || !isBopisOnlyCart(data.entries);
  return isSent && !hasDeliveryAddress(data) && !VellsClient.getInstance().isGuestUser();
}

/**
 * If the bag has no delivery address, sets the member's default address. If the app state already shows that the
 * address is missing, the saved addresses are requested while the bag is still being read. This saves time.
 */
async function setDefaultAddress(dispatch: Dispatch, bagRequest?: Promise<unknown>) {
  const checkPerson = createPersonGuard();
  const addressesRequest = isAddressMissing() ? addresses.fetchSavedAddresses(dispatch) : undefined;
  addressesRequest?.catch(ignore);
  await bagRequest;
  checkPerson();
  if (!isAddressMissing()) return;
  const saved = await (addressesRequest ?? addresses.fetchSavedAddresses(dispatch));
  const address = saved.addresses?.find(({ defaultAddress }) => defaultAddress);
  // The member may have chosen an address in the meantime.
  if (address && canShipTo(address, getState().baseStore.data) && isAddressMissing())
    await cart.setShippingAddress(dispatch, { address });
}

/** Removes gift wrap and the gift message. They belong to one checkout, and the next checkout asks for them again. */
async function removeGiftOptions(dispatch: Dispatch, bagRequest?: Promise<unknown>) {
  await bagRequest;
  // The checkout may have closed while gift wrap was still being saved. The queue waits until it is saved.
  await queueBagChange(async () => {
    const hasOptions = !isCartContainsEGiftCard(getEntries()) && hasGiftCardEntry(getEntries());
    // An e-gift card can only be ordered alone, and the bag has no button to remove gift wrap. So the wrap is also
    // removed from a bag with an e-gift card.
    if (!hasOptions && !getState().cart.data.hasGiftWrapEntry) return;
    await cart.updateRemoveGiftCardAndMessage(dispatch, { hasGiftWrap: false });
    await cart.fetchCart(dispatch);
  });
}

async function loadPreferredStore(dispatch: Dispatch) {
  const { shopTheStore: storeState, user } = getState();
  if (user.data.uid && !storeState?.data.preferredStore?.storeId)
    await shopTheStore.fetchPreferredStore(dispatch).catch(ignore);
}

/**
 * The request for the preferred store. The stock check waits for it, in order to check the stock of that store, too.
 */
let preferredStoreRequest: Promise<unknown> | undefined;

/**
 * Sets the default address and removes gift options. Ignores failures, because the shopper can order without these
 * steps.
 */
const prepareBag = (dispatch: Dispatch, bagRequest?: Promise<unknown>) =>
  Promise.all([setDefaultAddress, removeGiftOptions].map((step) => step(dispatch, bagRequest).catch(ignore)));

async function checkStock(dispatch: Dispatch) {
  await preferredStoreRequest;
  const entries = getEntries();
  const goods = entries.filter(
    (entry) => !isGiftCardItem(entry.product) && !isEGiftCardItem(entry.product) && !isGiftWrap(entry),
  );
  if (goods.length === 0 || isCartContainsEGiftCard(entries)) {
    actionCreators.cart.setMultiAvailability(dispatch, []);
    return undefined;
  }
  const storeId = getCartPreferredStoreId(entries) ?? getState().shopTheStore?.data.preferredStore?.storeId;
  await cart.multiAvailabilityCheck(dispatch, { entries: goods, storeId });
  if (!isBopisOnlyCart(entries)) return undefined;
  await cart.markDeliveryBopisOnly(dispatch, { refreshCart: false });
  await cart.fetchCart(dispatch);
  return undefined;
}

/**
 * Corrects how the order is delivered: no same-day delivery, and all pickups in one store. If the shop has switched
 * pickup off, a bag with only pickups is shipped.
 */
async function correctDelivery(dispatch: Dispatch) {
  if (!bopisEnabled() && getEntries().length > 0 && isBopisOnlyCart(getEntries())) {
    await cart.updateToDelivery(dispatch);
    await cart.fetchCart(dispatch);
  }
  if (getEntries().some(({ deliveryMode }) => deliveryMode?.code === 'same-day-delivery'))
    await cart.setDeliveryMode(dispatch, { modeId: standardDeliveryMode });
  await movePickupsToOneStore(dispatch);
}

export const vka: BagEdition = {
  groups: groupByDelivery,
  row: { price: 'levels', extras: ['giftNotes', 'shipOrPickup', 'notify', 'fewLeft'] },
  totals: ['subtotal', 'discount', 'shipping', 'tax', 'total'],
  hasDiscountWithoutMinus: true,
  hasGifts: true,
  hasInstalments: true,
  stockWarning: trKeys.Bag.STOCK_ERROR,
  returnsLink: {
    label: trKeys.Bag.EASY_RETURNS_AND_EXCHANGES,
    open: () => navShowModal({ name: 'ExchangeReturnsScreen' }),
  },
  findProblem: findAmericanProblem,
  visitEvents: ['view', 'ways'],
  load(dispatch, bagRequest) {
    preferredStoreRequest = loadPreferredStore(dispatch);
    return prepareBag(dispatch, bagRequest);
  },
  checkStock,
  remove: cart.removeCartItem,
  moveToFavourites: (dispatch, code, { cartIndex }) => favorites.addFavoriteFromCart(dispatch, code, cartIndex),

  async recommend(entries) {
    const pc9s = entries.map(({ product }) => extractPC9FromPC13(product.code));
    return toRecommendedProducts(await vkaDataSource.recommendation.fetchPDPRecommendation({ pc9s }));
  },

  needsSignIn: true,
  wallets: ({ shop, availabilities, reservationDetails, entries }) => [
    ...(applePaySupported(shop.applepayEnabled) && !isCartContainsEGiftCard(entries) ? (['apple'] as const) : []),
    ...(googlePaySupported() ? (['googlePay'] as const) : []),
    ...(showPaypalCTA(availabilities, reservationDetails, entries) ? (['paypal'] as const) : []),
  ],
  needsPopup: ({ cart, cartType }) => cartType !== CART_TYPE.SHIP_ONLY || !isEGiftCardRecipientKnown(cart),
  async preparePayment(dispatch, button) {
    if (cartWithEGCWithOtherItem(getEntries())) return false;
    // Tries again to remove gift wrap and message, because this may have failed when the last checkout closed.
    await removeGiftOptions(dispatch).catch(ignore);
    // Wallets and Afterpay must pay the full amount, so the gift card is removed. The checkout popup offers gift cards
    // again.
    await dropGiftCard(dispatch);
    await correctDelivery(dispatch);
    // The checkout loads the delivery modes itself.
    if (button !== 'checkout') await cart.setDeliveryModes(dispatch);
    // Deselects PayPal after an earlier attempt, because the shopper may have closed PayPal's pages without agreeing to
    // pay. For the checkout, a newly entered card stays selected, so that the shopper need not enter it again.
    const hasEnteredCard = button === 'checkout' && getState().cart.paymentMode === PaymentMode.newCC;
    if (button === 'paypal' || (button === 'checkout' && !hasEnteredCard))
      actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    return true;
  },
  cleanUp: prepareBag,
  closesAfterOrder: true,
  closesInTab: false,
  hidesLastMoveToast: true,
};
