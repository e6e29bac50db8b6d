import { createAdyenError } from '@/commerce/adyen';
import { PaymentMode } from '@/commerce/payment';
import { removeMultiSpaces } from '@/commerce/text';
import { VellDTO } from '@/commerce/vellDto';
import { VellsClient } from '@/core/client';
import { singleFlight } from '@/core/waiting';
import { merakDataSource } from '@/data';
import type { ReservedEntry } from '@/data/merak/checkout';
import type { MerakCard } from '@/data/merak/payments';
import { type FindPaidOrder, payOnce, rethrowIfUnpaid } from '@/data/openPayment';
import { type Bill, type PaymentAttempt, runPayment } from '@/data/paymentRecord';
import { findOrderRecord, findPaidOrder } from '@/data/placedOrders';
import type { Address } from '@/records/address';
import type { Order, PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { getState } from '../state';
import { getBagFingerprint } from './bagComparison';
import { clearOrderedBag, createForgetPaymentFlow, createReturnToBankFlow, createSettlePaymentFlow } from './lastOrder';
import {
  confirmCashOrder,
  confirmPayment,
  fetchPaymentReply,
  isPaymentAccepted,
  type ProviderPayment,
  payWithProvider,
  reportFailedPayment,
  requestBankAnswer,
} from './merakPayment';
import { getReservationSettings } from './merakReservation';
import { getBagTotal } from './merakShopping';

/**
 * Returns a snapshot of the bag for placing the order. Later steps must use it, because the order removes the bag from
 * the app state.
 */
function takeBagSnapshot() {
  const { cart, paymentInfos, user } = getState();
  const { entries = [], guid = '', deliveryAddress = {} } = cart.data;
  const { paymentMode = '' } = cart;
  const method = paymentInfos.data.applicable_payment_methods?.find(({ id }) => id === paymentMode);
  return {
    entries,
    guid,
    fingerprint: getBagFingerprint(cart.data),
    deliveryAddress,
    paymentMode,
    paymentType: method?.c_paymentType ?? '',
    total: getBagTotal(cart.data),
    shopper: user.data,
    reserved: (cart.reservationDetails?.reservationItems ?? []).map(
      ({ id, allocationDetails: [first] }): ReservedEntry => {
        const number = String(entries.find(({ product }) => product.code === id)?.entryNumber ?? '');
        return {
          item_id: number,
          c_lineItemId: number,
          product_id: id,
          c_reservationId: first?.reservationID ?? '',
          c_shipDate: first?.committedShipDate,
          c_shipNode: first?.shipNode,
        };
      },
    ),
  };
}
type BagSnapshot = ReturnType<typeof takeBagSnapshot>;

const toBillingAddress = ({ line1 = '', line2, town = '', country, postalCode = '' }: Partial<Address>) => ({
  houseNumberOrName: [line1, removeMultiSpaces(line2)].filter(Boolean).join(', '),
  city: town,
  country: country?.isocode ?? VellsClient.getInstance().getAppCountry(),
  postalCode,
  // Despite its name, `street` contains the town. The payment provider has always received it like this, so the app
  // does not change it.
  street: town,
});

/**
 * The amount is the total that was shown, except for cash on delivery: the courier collects the amount in the shop's
 * order.
 */
const createBill = (order: Order, { paymentMode, total }: BagSnapshot): Bill => ({
  amount: (paymentMode === PaymentMode.cod && order.totalPriceWithTax?.value) || total,
  orderId: order.allocatedOrderNumber,
  paymentMethod: paymentMode,
  payment_instrument_id: order.amaPaymentInfo?.payment_instrument_id,
});

function createPaymentRequest(bill: Bill, bag: BagSnapshot, card?: MerakCard): ProviderPayment {
  const { paymentType, shopper } = bag;
  return {
    ...bill,
    paymentType,
    card,
    orderAmount: bill.amount,
    orderNumber: bill.orderId,
    shopperEmail: shopper.uid,
    shopperPhone: shopper.phone,
    shopperName: { firstName: shopper.firstName, lastName: shopper.lastName },
    billingAddress: toBillingAddress(bag.deliveryAddress),
  };
}

async function createOrder({ guid, reserved }: BagSnapshot): Promise<Order> {
  const { createOrder, updateReservationInfo } = merakDataSource.cart;
  await updateReservationInfo(guid, reserved);
  const isEpoch = getReservationSettings().c_reservationType === VellDTO.ReservationType.EPOCH_RESERVATION;
  return createOrder({ basket_id: guid, omniOrderType: isEpoch ? undefined : 'OT_ECOM' });
}

/**
 * Finds the order, and adds the payment method that the shopper has chosen, and the payment provider's result, which the
 * shop's record lacks. This result says whether the payment is still pending.
 */
async function findOrder(
  attempt: PaymentAttempt,
  resultCode = attempt.answer?.resultCode,
): Promise<PlacedOrder | undefined> {
  const order = await findPaidOrder(attempt);
  return order && { ...order, paymentMethod: attempt.bill?.paymentMethod, paymentResponse: resultCode };
}

/** India's orders exist before the payment, so only the provider's answer shows whether an order was paid. */
const findOrCompleteOrder: FindPaidOrder<PlacedOrder> = async (attempt, paymentRecord) => {
  const { answer, bill, code, guid, isOrdered } = attempt;
  if (isOrdered || !bill || bill.paymentMethod === PaymentMode.cod) return findOrder(attempt);
  const reply = answer && (await fetchPaymentReply(answer, bill).catch(rethrowIfUnpaid));
  if (!reply) return undefined;
  // `findOrder` treats a missing bag as a sign that the order was placed. But a guest's bag also disappears on sign-in,
  // so this looks for the order only after an accepted payment.
  const ordered = isPaymentAccepted(reply) ? await findOrder(attempt, reply.resultCode) : undefined;
  if (ordered) return ordered;
  const record = await findOrderRecord(VellsClient.getInstance(), code);
  return confirmPayment({ bill, guid }, reply, { code, ...record, paymentMethod: bill.paymentMethod }, paymentRecord);
};

type PlacementResult = { order: PlacedOrder } | { refusal: string } | undefined;

/**
 * Creates an order from the bag and pays it with the chosen payment method; `card` comes from the card form. Resolves
 * to the order, to the reason for a refusal, or to `undefined` if the shopper cancelled. The next attempt creates a new
 * order.
 */
export const placeOrderMerakChainActionCreator = singleFlight(
  (dispatch: Dispatch, { card }: { card?: MerakCard } = {}) =>
    runPayment(async (): Promise<PlacementResult> => {
      const bag = takeBagSnapshot();
      // The reply does not contain the order's entries, so they come from the bag.
      const order = { ...(await createOrder(bag)), entries: bag.entries };
      const bill = createBill(order, bag);
      const attempt = { guid: bag.guid, bag: bag.fingerprint, code: bill.orderId, bill };
      const isCash = bill.paymentMethod === PaymentMode.cod;
      try {
        const placed = await payOnce(
          attempt,
          async (paymentRecord) =>
            isCash
              ? confirmCashOrder(attempt, order)
              : confirmPayment(
                  attempt,
                  await payWithProvider(createPaymentRequest(bill, bag, card), bag.guid, paymentRecord),
                  order,
                  paymentRecord,
                ),
          findOrCompleteOrder,
        );
        await clearOrderedBag(dispatch, attempt, placed);
        return { order: placed };
      } catch (failure) {
        const error = createAdyenError(failure);
        if (error.errorType === 'TransactionCancelled') return undefined;
        if (isCash) throw error;
        return { refusal: error.uiMessage };
      }
    }),
);

export const settlePaymentMerakChainActionCreator = createSettlePaymentFlow(findOrCompleteOrder);
export const returnToBankMerakChainActionCreator = createReturnToBankFlow(requestBankAnswer, findOrCompleteOrder);
export const forgetPaymentMerakChainActionCreator = createForgetPaymentFlow(({ answer, bill, guid }) => {
  // A payment that the provider has accepted must not be reported as failed.
  if (bill && !answer?.resultCode) reportFailedPayment({ bill, guid });
});
