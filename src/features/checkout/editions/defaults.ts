import { canShipTo } from '@/commerce/addressRules';
import { PaymentMode } from '@/commerce/payment';
import type { VellsException } from '@/core/errors';
import { isStockRefusal } from '@/features/bag';
import type { Address } from '@/records/address';
import { chainActionCreators, getState } from '@/store';
import { isBagCardSaved } from '../model/savedCards';
import type { Payments } from '../payments/types';
import type { CheckoutTools } from './types';

/** Ships the order to the member's default address, if the shop ships there. */
export async function shipToDefaultAddress(
  { dispatch }: CheckoutTools,
  sendTo: (address: Address) => Promise<unknown>,
) {
  const { addresses: book, baseStore } = getState();
  const { addresses: loadedAddresses } = book.data;
  const addresses =
    loadedAddresses ?? (await chainActionCreators().addresses.fetchSavedAddresses(dispatch)).addresses ?? [];
  const address = addresses.find(({ defaultAddress }) => defaultAddress);
  if (address && canShipTo(address, baseStore.data)) await sendTo(address);
}

/**
 * Selects the member's default card if a saved card is to pay, but the bag has none that can. After PayPal or a failed
 * wallet payment, the bag has no card.
 */
export async function selectDefaultCard({ dispatch, getCheckout }: CheckoutTools, { other }: Payments['handlers']) {
  const checkout = getCheckout();
  const { paymentMode, savedCards } = checkout;
  if (paymentMode !== PaymentMode.expressAndDefault || (other.isReady(checkout) && isBagCardSaved(checkout))) return;
  const card = savedCards.find(({ defaultPayment }) => defaultPayment);
  if (card) await chainActionCreators().cart.setSavedPaymentInfo(dispatch, { paymentInfoId: card.id });
}

/** The shopper can only solve these problems in the bag: it is missing, or a product in it is out of stock. */
export const isBagProblem = (error: VellsException) => error.errorType === 'CartNotFound' || isStockRefusal(error);
