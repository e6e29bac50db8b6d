import { canShipTo, isValidAddress } from '@/commerce/addressRules';
import { PaymentMode } from '@/commerce/payment';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { merakDataSource } from '@/data';
import type { Address } from '@/records/address';
import { actionCreators, type Dispatch, getState, merakFlows } from '@/store';
import { getRows, isComplete, isTooMuchCash, toBagAddress } from '../model/indianRules';
import { isFullyReserved } from '../model/reservation';
import { merakPayments } from '../payments/merak';
import { getPaymentHandler } from '../payments/types';
import { indianDelivery } from './delivery';
import type { CheckoutEdition, CheckoutTools } from './types';

const { baseStore, cart, paymentInfos, user } = merakFlows;

async function setDeliveryAddress({ dispatch, getCheckout, reserve }: CheckoutTools, address: Address) {
  const before = getCheckout();
  const bag = await cart.setBillingAddress(dispatch, toBagAddress(address, before));
  // A failure needs no message here, because the overview shows whether the reservation has worked.
  if (before.cart.deliveryAddress?.postalCode !== address.postalCode || !isFullyReserved(getCheckout()))
    reserve().catch(ignore);
  return bag;
}

async function confirmPaymentMethod(dispatch: Dispatch) {
  const { baseStore: shop, cart: bag } = getState();
  if (bag.paymentMode === PaymentMode.cod && isTooMuchCash({ cart: bag.data, shop: shop.data }))
    return actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.empty);
  if (bag.paymentMode) await cart.setSavedPaymentInfo(dispatch, { paymentInfoId: bag.paymentMode }).catch(ignore);
}

export const merak: CheckoutEdition = {
  async load(dispatch) {
    const { baseStore: shop, cart: bag, user: member } = getState();
    const { uid, defaultAddress } = member.data;
    await Promise.all([
      // The base store says whether to reserve stock and how much can be paid in cash. It is missing if its request
      // failed at the start.
      !shop.data.sitePreferencesforAMAmarket &&
        baseStore.fetchBaseStore(dispatch, VellsClient.getInstance().getAppCountry()),
      cart.fetchCart(dispatch),
      cart.setDeliveryModes(dispatch),
      uid && merakDataSource.cart.setEmailCart({ email: uid }),
      // The bag will get a copy of the default address. The member may have corrected this address on another phone, so
      // the member record is read again.
      defaultAddress && !bag.data.deliveryAddress?.line1 && user.fetchUser(dispatch).catch(ignore),
      // Loads the payment methods in advance, so that the payment step can show them at once.
      paymentInfos.fetchPaymentInfos(dispatch).catch(ignore),
    ]);
    return {};
  },
  async addMissingChoices(tools) {
    const { dispatch, getCheckout, reserve } = tools;
    const { cart: bag, shop, user } = getCheckout();
    const { deliveryAddress: bagAddress } = bag;
    const { defaultAddress: home } = user;
    await confirmPaymentMethod(dispatch);
    // An address in the bag may have characters that the shop rejects. `setDeliveryAddress` removes them.
    if (bagAddress?.line1) await (isValidAddress(bagAddress) ? reserve() : setDeliveryAddress(tools, bagAddress));
    else if (home && canShipTo(home, shop)) await setDeliveryAddress(tools, home);
  },
  confirmPaymentMethod,
  rows: (checkout) => getRows(checkout, getPaymentHandler(merakPayments, checkout.paymentMode).isReady(checkout)),
  itemCount: ({ cart: { totalItems } }) => totalItems,
  hasEnglishItemCount: true,

  isAddressSure: () => true,
  async reserve(dispatch, { cart: { allocatedOrderNumber, deliveryAddress }, entries }) {
    if (!deliveryAddress?.postalCode) return undefined;
    return cart.reserveItems(dispatch, { allocatedOrderNumber, entries });
  },
  delivery: indianDelivery,
  saveAddress: setDeliveryAddress,

  isReserved: isFullyReserved,
  isComplete,
  payments: merakPayments,
  // After any error, the order may already exist. The popup closes, and the bag is read again to find out.
  closesAfter: () => true,
};
