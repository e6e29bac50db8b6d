import { CART_TYPE } from '@/commerce/entries';
import { hasDeliveryAddress } from '@/commerce/gifts';
import { PaymentMode } from '@/commerce/payment';
import { ignore } from '@/core/ignore';
import { vkaDataSource } from '@/data';
import { trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import { actionCreators, vkaFlows } from '@/store';
import { countItems, getRows, isComplete, isPaymentModeKept, isReserved } from '../model/americanRules';
import type { Checkout } from '../model/checkout';
import { hasSoldOutGift } from '../model/missingGift';
import { removeGiftCardAndAfterpay } from '../page/removeGiftCardAndAfterpay';
import { getPaymentHandler } from '../payments/types';
import { vkaPayments } from '../payments/vka';
import { isBagProblem, selectDefaultCard, shipToDefaultAddress } from './defaults';
import { americanDelivery } from './delivery';
import type { CheckoutEdition, CheckoutTools } from './types';

const { cart, paymentInfos } = vkaFlows;

const isPickupOnly = ({ cartType }: Checkout) => cartType === CART_TYPE.BOPIS_ONLY;

/**
 * Sets the delivery address of the bag. Taxes depend on the address, so the total may change. A gift card or an
 * Afterpay loan for the old total is then removed.
 */
async function setDeliveryAddress({ dispatch, getCheckout }: CheckoutTools, address: Address) {
  const before = getCheckout().cart.totalPriceWithTax?.value;
  const bag = await cart.setShippingAddress(dispatch, { address });
  if (bag.totalPriceWithTax?.value === before) return bag;
  const hadGiftCard = Boolean(getCheckout().cart.additionalPaymentInfos?.length);
  await removeGiftCardAndAfterpay(dispatch);
  return hadGiftCard ? cart.fetchCart(dispatch).catch(() => bag) : bag;
}

/** Reserves the bag. If the free gift is out of stock, declines it, because the shop cannot ship it. */
async function reserveAndCheckGift({ getCheckout, reserve }: CheckoutTools) {
  await reserve();
  const gift = getCheckout().entries.find(({ freeGift }) => freeGift);
  if (gift && hasSoldOutGift(getCheckout()))
    vkaDataSource.cart.giftWithPurchaseOptinApi({ cartIndex: gift.entryNumber, optin: false }).catch(ignore);
}

export const vka: CheckoutEdition = {
  async load(dispatch) {
    const cards = paymentInfos.fetchPaymentInfos(dispatch).catch(ignore);
    await Promise.all([cart.fetchCart(dispatch, { recalculateCart: true }), cart.setDeliveryModes(dispatch)]);
    await cards;
    return {};
  },
  async addMissingChoices(tools) {
    const checkout = tools.getCheckout();
    if (!isPaymentModeKept(checkout))
      actionCreators.cart.selectPaymentMode(tools.dispatch, PaymentMode.expressAndDefault);
    if (!isPickupOnly(checkout) && !hasDeliveryAddress(checkout.cart))
      await shipToDefaultAddress(tools, (address) => setDeliveryAddress(tools, address)).catch(ignore);
    await Promise.all(
      [reserveAndCheckGift(tools), selectDefaultCard(tools, vkaPayments.handlers)].map((step) => step.catch(ignore)),
    );
  },
  rows: (checkout) => getRows(checkout, getPaymentHandler(vkaPayments, checkout.paymentMode).isReady(checkout)),
  itemCount: countItems,
  findWarning: (checkout) => (hasSoldOutGift(checkout) ? trKeys.Error.OUT_OF_STOCK_GWP : undefined),
  applePayTitle: trKeys.Bag.ORDER_WITH,

  isAddressSure: (checkout) => isPickupOnly(checkout) || (checkout.shop.isSfsEligible ? 'ask' : false),
  async reserve(dispatch, checkout, avsVerified) {
    if (!hasDeliveryAddress(checkout.cart) && !isPickupOnly(checkout)) return undefined;
    const { allocatedOrderNumber } = checkout.cart;
    return cart.reserveItems(dispatch, { allocatedOrderNumber, entries: checkout.entries, avsVerified, isESW: false });
  },
  delivery: americanDelivery,
  async saveAddress(tools, address) {
    const bag = await setDeliveryAddress(tools, address);
    // A failure needs no message here, because the overview shows whether the reservation has worked.
    reserveAndCheckGift(tools).catch(ignore);
    return bag;
  },

  isReserved,
  isComplete,
  payments: vkaPayments,
  closesAfter: isBagProblem,
};
