import { singleFlight } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { FlexCard } from '@/data/cardPayment';
import type { PaymentInfoChange } from '@/data/savedPayments';
import type { VenmoPayment } from '@/data/venmo';
import type { PaymentInfo } from '@/records/payment';
import { flow } from '../flow';
import { cartActionCreators } from '../slices/cart';
import { paymentInfosActionCreators, userActionCreators } from '../slices/member';
import { getState } from '../state';
import { refreshCart } from './cart';

export const setNewPaymentInfoChainActionCreator = flow({
  request: cartActionCreators.setNewPaymentInfo,
  call: (payment: { paymentInfo: Partial<PaymentInfo> }) => vellsDataSource.cart.setNewPaymentInfo(payment),
  result: refreshCart,
});

/** Reads the bag again, because the bag may contain its own copy of the card with another id. */
export const setSavedPaymentInfoChainActionCreator = flow({
  request: cartActionCreators.setSavedPaymentInfo,
  call: (card: { paymentInfoId: string }) => vellsDataSource.cart.setSavedPaymentInfo(card),
  result: refreshCart,
});

const isVenmo = ({ type }: PaymentInfo) => type === 'venmoPaymentDetailsWsDTO';

/**
 * Fetches the member's cards. The reply also contains Venmo accounts: the first saved one is stored separately, for the
 * checkout.
 */
export const fetchPaymentInfosAction = flow({
  request: paymentInfosActionCreators.fetchPaymentInfos,
  call: () => vellsDataSource.user.fetchPaymentInfos(),
  result: (reply, dispatch) => {
    const account = reply.payments.find((payment) => isVenmo(payment) && payment.saved);
    if (account) cartActionCreators.setVenmoInfo(dispatch, { user: account.venmoUserId, paymentId: account.id });
    // The account was removed on another phone, so the app forgets it, too.
    else if (getState().cart.venmoInfo?.paymentId) cartActionCreators.setVenmoInfo(dispatch, undefined);
    return { ...reply, payments: reply.payments.filter((payment) => !isVenmo(payment)) };
  },
  data: (cards) => cards,
});

export const removePaymentInfoChainActionCreator = flow({
  request: paymentInfosActionCreators.removePaymentInfo,
  call: (payment: { paymentDetailsId: string }) => vellsDataSource.user.removePaymentInfo(payment),
  result: () => {},
});

/** Resolves even if the request fails: only the status of the request shows the failure. */
export const updatePaymentInfoChainActionCreator = flow({
  request: paymentInfosActionCreators.updatePaymentInfo,
  call: (change: PaymentInfoChange) => vellsDataSource.user.updatePaymentInfo(change),
  result: () => {},
  recover: () => {},
});

export const startPaypalFlowChainActionCreator = flow({
  request: cartActionCreators.startPaypalFlow,
  call: (start: { isExpress?: boolean }) => vellsDataSource.paypal.startPaypalFlow(start),
  after: (token, dispatch) => cartActionCreators.setPaypalToken(dispatch, token),
});

export const handlePaypalResponseChainActionCreator = flow({
  request: cartActionCreators.handlePaypalResponse,
  call: (agreed: { token: string; payerId: string }) => vellsDataSource.cart.handlePayPalResponse(agreed),
});

export const afterPayCreateOrderChainActionCreator = flow({
  request: userActionCreators.afterPayCreateOrder,
  call: () => vellsDataSource.user.afterPayCreateOrder(),
  data: (order) => ({ afterPayDetails: { ...order, total: getState().cart.data.totalPriceWithTax?.value } }),
});

// An order removes the cart. So the flows below reset the cart's slice instead of marking the request as done.

export const placePaypalOrderChainActionCreator = singleFlight(
  flow({
    request: cartActionCreators.placePaypalOrder,
    call: (payment: { token: string }) => vellsDataSource.paypal.placePaypalOrder(payment),
    done: cartActionCreators.init,
  }),
);

export const placeFlexOrderChainActionCreator = singleFlight(
  flow({
    request: cartActionCreators.placeFlexOrder,
    call: (payment: { flexCCInfo: FlexCard }) => vellsDataSource.cart.placeFlexOrder(payment),
    done: cartActionCreators.init,
  }),
);

export const placeExpressOrderChainActionCreator = singleFlight(
  flow({
    request: cartActionCreators.placeExpressOrder,
    call: (card: { cvNumber: string }) => vellsDataSource.cart.placeExpressOrder(card),
    done: cartActionCreators.init,
  }),
);

export const placeVenmoOrderChainActionCreator = singleFlight(
  flow({
    request: cartActionCreators.placeVenmoOrder,
    call: (payment: VenmoPayment) => vellsDataSource.cart.placeVenmoOrder(payment),
    done: cartActionCreators.init,
  }),
);

/**
 * Pays and places the order, but does not reset the cart's slice: the checkout does that after it has read the order.
 */
export const afterPayCapturePaymentChainActionCreator = singleFlight(
  flow({
    request: cartActionCreators.afterPayCapturePayment,
    call: (payment: { token: string }) => vellsDataSource.cart.afterPayCapturePayment(payment),
  }),
);
