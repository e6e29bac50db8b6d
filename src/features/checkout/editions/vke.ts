import { PaymentMode } from '@/commerce/payment';
import { ignore } from '@/core/ignore';
import { vkeDataSource } from '@/data';
import { trKeys } from '@/i18n';
import { actionCreators, getState, vkeFlows } from '@/store';
import { getRows, isComplete, isPaymentModeKept, isReserved } from '../model/europeanRules';
import { getPaymentHandler } from '../payments/types';
import { vkePayments } from '../payments/vke';
import { isBagProblem, selectDefaultCard, shipToDefaultAddress } from './defaults';
import { europeanDelivery } from './delivery';
import type { CheckoutEdition } from './types';

const { addresses, cart, paymentInfos } = vkeFlows;

export const vke: CheckoutEdition = {
  async load(dispatch) {
    const hasAddress = getState().cart.data.deliveryAddress !== undefined;
    const [{ paymentMethods, paymentTypes }] = await Promise.all([
      vkeDataSource.adyen.fetchAdyenPaymentMethods(),
      cart.fetchCart(dispatch, { recalculateCart: true }),
      // Without the list of saved cards, the shopper can still enter a card.
      paymentInfos.fetchPaymentInfos(dispatch).catch(ignore),
      // If the bag has no address, it will get the default one, so the saved addresses are needed.
      hasAddress || addresses.fetchSavedAddresses(dispatch).catch(ignore),
    ]);
    return { paymentMethods, paymentTypes };
  },
  async addMissingChoices(tools) {
    const { dispatch, getCheckout, reserve } = tools;
    if (!isPaymentModeKept(getCheckout()))
      actionCreators.cart.selectPaymentMode(dispatch, PaymentMode.expressAndDefault);
    if (!getCheckout().cart.deliveryAddress)
      await shipToDefaultAddress(tools, (address) => cart.setShippingAddress(dispatch, { address })).catch(ignore);
    const isSent = getCheckout().cart.deliveryAddress !== undefined;
    const steps = [isSent && reserve(), selectDefaultCard(tools, vkePayments.handlers)];
    await Promise.all(steps.map((step) => Promise.resolve(step).catch(ignore)));
  },
  rows: (checkout) => getRows(checkout, getPaymentHandler(vkePayments, checkout.paymentMode).isReady(checkout)),
  itemCount: ({ cart: { totalUnitCount } }) => totalUnitCount,
  hasEnglishItemCount: true,
  hasShortSummary: true,

  isAddressSure({ cart: { deliveryAddress }, shop }) {
    if (deliveryAddress?.cnC) return true;
    return shop.isSfsEligible && shop.avsFlag ? 'ask' : false;
  },
  refusesPostalCodes: true,
  async reserve(dispatch, { cart: { allocatedOrderNumber, deliveryAddress }, entries }, avsVerified) {
    if (!deliveryAddress) return undefined;
    return cart.reserveItems(dispatch, { allocatedOrderNumber, entries, avsVerified, isESW: false });
  },
  afterReserving: (dispatch) => cart.setDeliveryModes(dispatch),
  delivery: europeanDelivery,
  async saveAddress({ dispatch, reserve }, address) {
    const bag = await cart.setShippingAddress(dispatch, { address });
    // A failure needs no message here, because the overview shows whether the reservation has worked.
    reserve().catch(ignore);
    return bag;
  },

  isReserved,
  isComplete,
  payments: vkePayments,
  paymentTexts: {
    title: trKeys.Checkout.PAYMENT_OPTIONS,
    button: trKeys.Checkout.USE_THIS_PAYMENT,
    defaults: trKeys.PaymentMethods.DEFAULT_CHECKOUT_PAYMENT,
  },
  closesAfter: isBagProblem,
};
