import { isBopisOnlyCart } from '@/commerce/entries';
import { PaymentMode } from '@/commerce/payment';
import { getOrderByStoreHours } from '@/commerce/stores/hours';
import { analyticsTexts } from '@/core/analytics';
import { ignore } from '@/core/ignore';
import type { NavTransitionType } from '@/core/navigation';
import { actionCreators, chainActionCreators, type Dispatch, getState } from '@/store';
import {
  CheckoutEvents,
  PaymentMethodTypes,
  trackApplePayAppearance,
  trackCheckout,
  trackOrderConfirmation,
  trackPaymentMethodSelection,
} from '@/store/checkoutEvents';
import { type Confirmation, createConfirmation, readConfirmationData } from '@/store/confirmation';
import { showCheckoutPopup, showErrorPopup, showPaypalExpressPopup } from '@/ui/popups';
import { mayPay } from '@/ui/purchase/lastOrder';
import { bagEdition } from '../editions';
import type { PaymentButtonName } from '../editions/types';
import { readBag } from '../model/bag';

export type PaymentContext = {
  dispatch: Dispatch;
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** False if the shopper has left the bag while a request was running. The payment then stops. */
  isInView: () => boolean;
  /** Called if the reservation finds that the free gift is out of stock. */
  onGiftGone: () => void;
};

const openCheckoutPopup = ({
  dispatch,
  componentId,
  navTransitionType,
  onGiftGone,
}: PaymentContext): Promise<Confirmation> =>
  showCheckoutPopup({ componentId, navTransitionType }, onGiftGone, () => bagEdition().cleanUp?.(dispatch));

export const walletPayments = {
  apple: { mode: PaymentMode.apple, request: 'placeApplePayOrder', method: PaymentMethodTypes.ApplePay },
  googlePay: { mode: PaymentMode.googlePay, request: 'placeGooglePayOrder', method: PaymentMethodTypes.GooglePay },
} as const;

/** Clears the errors of earlier wallet payments. Otherwise the page would still show them during the next attempt. */
export function clearWalletErrors(dispatch: Dispatch) {
  for (const { request } of Object.values(walletPayments)) actionCreators.cart[request].init(dispatch);
}

/**
 * Resolves to the data for the confirmation, or to `undefined` if the shopper closes the wallet's payment window. The
 * bag is read from the app state before the payment, because the order empties it there.
 */
async function payWithWallet(
  wallet: keyof typeof walletPayments,
  context: PaymentContext,
): Promise<Confirmation | undefined> {
  const { dispatch } = context;
  const { mode, request, method } = walletPayments[wallet];
  const bag = readBag(getState());
  if (bagEdition().needsPopup?.(bag)) {
    actionCreators.cart.selectPaymentMode(dispatch, mode);
    return openCheckoutPopup(context);
  }
  const purchase = readConfirmationData();
  if (wallet === 'apple') trackApplePayAppearance(bag.entries);
  const placed = await chainActionCreators().cart[request](dispatch, context.isInView);
  if (!placed) return undefined;
  const { reservationDetails, ...order } = placed;
  if (wallet === 'googlePay') trackPaymentMethodSelection(bag.entries, method);
  const { cartStore, cartType, shop } = bag;
  const pickup = {
    bopis_order_type: cartType,
    bopis_pick_up_store: cartStore?.displayName ?? '',
    bopis_curbside_pick_up: bag.cart.pickupInfo?.curbside,
    bopis_estimated_pick_up: getOrderByStoreHours(analyticsTexts, cartStore?.weekOpeningHours, shop.orderThreshold),
  };
  const hasPickup = bagEdition().visitEvents.includes('ways');
  trackOrderConfirmation({ ...order, paymentMethod: mode }, purchase.emailID, hasPickup ? pickup : {});
  return createConfirmation(purchase, { ...order, paymentMethod: mode }, reservationDetails);
}

/**
 * Opens PayPal's pages, and then the checkout. If the shopper has closed PayPal's pages, the checkout offers other
 * payment methods.
 */
async function payWithPaypal(context: PaymentContext) {
  const { dispatch } = context;
  const { entries = [] } = getState().cart.data;
  trackPaymentMethodSelection(entries, PaymentMethodTypes.PayPal);
  try {
    await chainActionCreators()
      .cart.startPaypalFlow(dispatch, { isExpress: !isBopisOnlyCart(entries) })
      .catch(ignore);
    if (!context.isInView()) return undefined;
    let failure: unknown;
    await showPaypalExpressPopup((error) => {
      failure = error;
    });
    // The error must appear before the checkout opens, because the checkout would cover it.
    if (failure) await showErrorPopup(failure);
    // A link may have opened another screen in the meantime.
    return context.isInView() ? await openCheckoutPopup(context) : undefined;
  } finally {
    actionCreators.cart.setPaypalExpress(dispatch, false);
  }
}

function startCheckout(context: PaymentContext) {
  trackCheckout(CheckoutEvents.Start, getState().cart.data.entries ?? []);
  return openCheckoutPopup(context);
}

const paymentStarters: Record<PaymentButtonName, (context: PaymentContext) => Promise<Confirmation | undefined>> = {
  checkout: startCheckout,
  apple: (context) => payWithWallet('apple', context),
  googlePay: (context) => payWithWallet('googlePay', context),
  paypal: payWithPaypal,
};

/**
 * Runs a payment from the press of a button to the order. Resolves to the data for the confirmation, or to `undefined`
 * if the shopper has cancelled or already knows why the payment cannot start.
 */
export async function pay(button: PaymentButtonName, context: PaymentContext): Promise<Confirmation | undefined> {
  if (!(await mayPay(context.dispatch))) return undefined;
  if (!getState().cart.data.entries?.length || !(await bagEdition().preparePayment(context.dispatch, button)))
    return undefined;
  return context.isInView() ? paymentStarters[button](context) : undefined;
}
