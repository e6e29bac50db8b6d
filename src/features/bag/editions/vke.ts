import { type Availability, skippedAvailabilityCheck } from '@/commerce/availability';
import { getEntryKey } from '@/commerce/entries';
import { getOldPDPRecommendationPayload } from '@/commerce/recommendations';
import { shouldFetchCartStockInformation } from '@/commerce/stockRefresh';
import { applePaySupported, googlePaySupported } from '@/commerce/walletSupport';
import { createAndLogVellsError } from '@/core/errors';
import { navShowModal } from '@/core/navigation';
import { vkeDataSource } from '@/data';
import { trKeys } from '@/i18n';
import type { CartEntry } from '@/records/cart';
import { getState, vkeFlows } from '@/store';
import { toSingleGroupNewestFirst } from '../model/groups';
import { findEuropeanProblem, hasFewerUnitsThanRequested } from '../model/problems';
import type { BagEdition } from './types';

const { cart, favorites } = vkeFlows;

/** The shop has fewer units than requested, or none in the warehouse although its stores do not ship. */
const isShort = ({ requestedQuantity = 0, atcQuantity = 0, dcGroupQuantity }: Availability) =>
  requestedQuantity > atcQuantity || (dcGroupQuantity === 0 && !getState().baseStore.data.isSfsEligible);

export const vke: BagEdition = {
  groups: toSingleGroupNewestFirst,
  row: { extras: [] },
  totals: ['subtotal', 'discount', 'loyaltyVoucher', 'shipping', 'total'],
  hasCoins: true,
  taxNote: trKeys.Bag.INCLUDES_VAT,
  returnsLink: {
    label: trKeys.Bag.EASY_RETURNS_AND_EXCHANGES,
    open: () => navShowModal({ name: 'ReturnsExchangeScreen' }),
  },
  findProblem: findEuropeanProblem,
  visitEvents: ['view'],
  async checkStock(dispatch) {
    const { entries = [], allocatedOrderNumber } = getState().cart.data;
    const stockRecords = await cart.availabilityCheck(dispatch, { entries, allocatedOrderNumber });
    // Only for the crash reports. The shopper reads about it below the entries.
    if (!skippedAvailabilityCheck(stockRecords) && stockRecords.some(isShort))
      createAndLogVellsError({ error: 'SHOW_AVAILABILITY_WARNINGS' });
    // The check has lowered quantities that exceed the stock. This returns the new quantities, so that the page does
    // not check them again: a second check would remove the message about them.
    const currentEntries = getState().cart.data.entries ?? [];
    const isLowered = ({ product }: CartEntry) =>
      stockRecords.some((record) => record.sku === product.code && hasFewerUnitsThanRequested(record));
    return entries.map(
      (entry) =>
        (isLowered(entry) && currentEntries.find((current) => getEntryKey(current) === getEntryKey(entry))) || entry,
    );
  },
  isStockKnown() {
    const { availabilities, availablityUpdatedAt = Date.now(), data } = getState().cart;
    return !shouldFetchCartStockInformation(availabilities, availablityUpdatedAt, data.entries);
  },
  remove: cart.removeCartItem,
  moveToFavourites: (dispatch, code, { cartIndex }) => favorites.addFavoriteFromCart(dispatch, code, cartIndex),

  async recommend(entries) {
    const payload = getOldPDPRecommendationPayload(entries);
    if (!payload) return [];
    const { cartProducts = [] } = await vkeDataSource.recommendation.fetchOldPDPRecommendation(payload);
    const { currencyIso } = getState().cart.data.totalPriceWithTax ?? {};
    return cartProducts.map((product) => ({ ...product, data: { price: { currencyIso } } }));
  },

  needsSignIn: true,
  // With a wallet, the shopper chooses an address from the wallet. So wallets cannot pay for a delivery to a pickup
  // point.
  wallets: ({ cart: { deliveryAddress }, shop }) =>
    deliveryAddress?.cnC
      ? []
      : [
          ...(applePaySupported(shop.applepayEnabled) ? (['apple'] as const) : []),
          ...(googlePaySupported() ? (['googlePay'] as const) : []),
        ],
  applePayTitle: trKeys.Bag.CHECK_OUT_WITH,
  async preparePayment(dispatch, button) {
    // The checkout loads the delivery modes itself.
    if (button !== 'checkout') await cart.setDeliveryModes(dispatch);
    return true;
  },
  closesInTab: false,
};
