import { PaymentMode } from '@/commerce/payment';
import { removeReservedItemsFromStorage } from '@/commerce/reservations';
import { removeMultiSpaces } from '@/commerce/text';
import { VellDTO } from '@/commerce/vellDto';
import { VellsClient } from '@/core/client';
import type { VellsException } from '@/core/errors';
import { onlyOnce } from '@/core/waiting';
import { merakDataSource } from '@/data';
import { clearGuestCartGuid } from '@/data/cart';
import type { ReservedEntry } from '@/data/merak/checkout';
import type { MerakCard } from '@/data/merak/payments';
import { findOrder, mayHaveOrdered, orderIsMade } from '@/data/placement';
import { tr, trKeys } from '@/i18n';
import type { Address } from '@/records/address';
import type { Order, PlacedOrder } from '@/records/order';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { settleVisit, visitBank } from './atTheBank';
import {
  agreeOnCash,
  isAccepted,
  isPaid,
  lookUpPayment,
  type PaymentRequest,
  payWithProvider,
  replyOf,
  reportReply,
} from './merakPayment';
import { reservationSettings } from './merakReservation';
import { totalOf } from './merakShopping';

/** The bag as it is when the order is placed. Nothing of it is read again: an order empties the store's. */
function readPurchase() {
  const { cart, paymentInfos, user } = getState();
  const { entries = [], guid = '', deliveryAddress = {} } = cart.data;
  const { paymentMode = '' } = cart;
  const way = paymentInfos.data.applicable_payment_methods?.find(({ id }) => id === paymentMode);
  return {
    guid,
    deliveryAddress,
    paymentMode,
    paymentType: way?.c_paymentType ?? '',
    total: totalOf(cart.data),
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
type Purchase = ReturnType<typeof readPurchase>;

const billingAddress = ({ line1 = '', line2, town = '', country, postalCode = '' }: Partial<Address>) => ({
  houseNumberOrName: [line1, removeMultiSpaces(line2)].filter(Boolean).join(', '),
  city: town,
  country: country?.isocode ?? VellsClient.getInstance().getAppCountry(),
  postalCode,
  // The shop has always sent the town here.
  street: town,
});

function paymentFor(order: Order, purchase: Purchase, card?: MerakCard): PaymentRequest {
  const { guid, paymentMode, paymentType, total, shopper } = purchase;
  const amount = order.totalPriceWithTax?.value ?? total;
  return {
    guid,
    amount,
    orderId: order.allocatedOrderNumber,
    paymentMethod: paymentMode,
    payment_instrument_id: order.amaPaymentInfo?.payment_instrument_id,
    paymentType,
    card,
    orderAmount: amount,
    orderNumber: order.allocatedOrderNumber,
    shopperEmail: shopper.uid,
    shopperPhone: shopper.phone,
    shopperName: { firstName: shopper.firstName, lastName: shopper.lastName },
    billingAddress: billingAddress(purchase.deliveryAddress),
  };
}

async function createOrder({ guid, reserved }: Purchase): Promise<Order> {
  const { createOrder, updateReservationInfo } = merakDataSource.cart;
  await updateReservationInfo(guid, reserved);
  const isEpoch = reservationSettings().c_reservationType === VellDTO.ReservationType.EPOCH_RESERVATION;
  return createOrder({ basket_id: guid, omniOrderType: isEpoch ? undefined : 'OT_ECOM' });
}

/** The bag has become an order: neither it nor what was set aside for it may be touched again. */
async function finish<Placed extends PlacedOrder>(dispatch: Dispatch, order: Placed): Promise<{ order: Placed }> {
  const client = VellsClient.getInstance();
  await removeReservedItemsFromStorage().catch(() => {});
  if (client.isGuestUser()) await clearGuestCartGuid(client.getAppCountry());
  cartActionCreators.init(dispatch);
  return { order };
}

/** An order of which nobody knows whether it has been paid. */
let doubtful: { order: Order; payment: PaymentRequest } | undefined;

/** Nothing when the bag has to be ordered anew. */
async function settleDoubt(dispatch: Dispatch, { guid }: Purchase) {
  if (doubtful?.payment.guid !== guid) return undefined;
  const { order, payment } = doubtful;
  const reply = await lookUpPayment(payment);
  doubtful = undefined;
  if (payment.paymentMethod === PaymentMode.cod) return isAccepted(reply) ? finish(dispatch, order) : undefined;
  await reportReply(payment, reply);
  return isAccepted(reply) ? finish(dispatch, { ...order, paymentResponse: reply.resultCode }) : undefined;
}

async function settleCash(order: Order, payment: PaymentRequest) {
  try {
    await agreeOnCash(payment);
  } catch (error) {
    if (!mayHaveOrdered(error as VellsException)) throw error;
    doubtful = { order, payment };
    const reply = await lookUpPayment(payment);
    doubtful = undefined;
    if (!isAccepted(reply)) throw error;
  }
  await orderIsMade(payment.guid);
}

async function orderForCash(dispatch: Dispatch, { order, payment }: { order: Order; payment: PaymentRequest }) {
  await visitBank({ paymentMethod: payment.paymentMethod }, () => settleCash(order, payment));
  return finish(dispatch, order);
}

async function payAtBank(payment: PaymentRequest) {
  const reply = await payWithProvider(payment);
  if (reply && isAccepted(reply)) await orderIsMade(payment.guid);
  return reply;
}

async function payOrder(dispatch: Dispatch, order: Order, payment: PaymentRequest) {
  doubtful = { order, payment };
  // An earlier attempt may have been paid without anybody hearing of it.
  const { paymentMethod } = payment;
  const reply = isPaid(order) ? replyOf(order) : await visitBank({ paymentMethod }, () => payAtBank(payment));
  doubtful = undefined;
  await reportReply(payment, reply);
  if (!reply) return undefined;
  return isAccepted(reply)
    ? finish(dispatch, { ...order, paymentResponse: reply.resultCode })
    : { refusal: tr.string(trKeys.Error.PAYMENTFAILED) };
}

/**
 * Makes an order of the bag and pays for it in the way that was chosen; a card comes from its form. Gives the order, why
 * it was not paid, or nothing when the shopper has turned back. The next attempt makes a new order.
 */
export const placeOrderMerakChainActionCreator = onlyOnce(
  async (dispatch: Dispatch, { card }: { card?: MerakCard } = {}) => {
    const purchase = readPurchase();
    const settled = await settleDoubt(dispatch, purchase);
    if (settled) return settled;
    const order = await createOrder(purchase);
    const payment = paymentFor(order, purchase, card);
    if (purchase.paymentMode !== PaymentMode.cod) return payOrder(dispatch, order, payment);
    return orderForCash(dispatch, { order: { ...order, paymentMethod: PaymentMode.cod }, payment });
  },
);

/** The app was ended while the shopper paid: the shop may have his money, and the bag still looks as if it had not. */
export const settlePaymentMerakChainActionCreator = (dispatch: Dispatch) =>
  settleVisit(async ({ guid, paymentMethod: paymentMode }) => {
    const purchase = { ...readPurchase(), paymentMode };
    const order = await findOrder(VellsClient.getInstance(), guid);
    if (!order || !isPaid(order)) return undefined;
    const reply = replyOf(order);
    if (guid === purchase.guid) await reportReply(paymentFor(order, purchase), reply);
    return finish(dispatch, { ...order, paymentResponse: reply.resultCode });
  });
