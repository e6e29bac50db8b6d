import type { Order, OrderList, StorePurchaseList } from '../../src/records/order.ts';
import { countryOf } from '../countries.ts';
import { type Call, type Handler, paginate, Refusal, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { requireBearer, requireStoreCustomer, requireToken, type Session } from '../members/session.ts';
import { canCancel, orderDetails, toOrderListEntry } from './details.ts';
import type { PlacedOrder } from './orders.ts';
import { storePurchasesOf, storePurchaseToListEntry } from './storePurchases.ts';

/** Order numbers can be guessed. So a guest must have ordered in this session, or know the order's e-mail address. */
function canReadOrder({ bag, email }: PlacedOrder, { id, member }: Session, { body }: Call) {
  return bag.member ? bag.member === member : bag.sessionId === id || email === body.email;
}

/** Returns the order. For another shopper's order, the error is the same as for a missing one. */
function requireOrder(call: Call, number = '', order = call.shop.orders.find(number)): PlacedOrder {
  const session = requireToken(call);
  if (!order || !canReadOrder(order, session, call)) {
    throw refusal('UnknownIdentifierError', `There is no order ${number}`);
  }
  return order;
}

const readOrder: Handler = (call): Order => requireOrder(call, call.params.order).record;

const listOrders: Handler = (call): OrderList => {
  const { member } = requireToken(call);
  const { params, shop } = call;
  const country = countryOf(params.site);
  const ordered = shop.orders.ofMember({ member }).filter(({ bag }) => bag.country === country);
  const all = member
    ? [
        ...ordered.map(toOrderListEntry),
        ...storePurchasesOf(member.profile.uid, shop).map(storePurchaseToListEntry),
      ].sort((a, b) => Date.parse(b.purchaseDate) - Date.parse(a.purchaseDate))
    : [];
  const { pageItems, pagination } = paginate(call, all, 20);
  return { orders: pageItems, pagination };
};

/** Sends the order number as a number, as the real service does. In the order list, it is a string. */
const readOrderDetails: Handler = (call) => {
  requireFields(call.body, ['orderNumber']);
  const details = orderDetails(requireOrder(call, String(call.body.orderNumber)), call.shop);
  return { ...details, code: Number(details.code) };
};

const cancelOrder: Handler = (call) => {
  requireBearer(call);
  const { order: guid } = call.params;
  const order = requireOrder(call, guid, call.shop.orders.findByBag(guid));
  requireFields(call.body, ['cancelReason']);
  if (order.cancelled) return { canceled: false };
  if (!canCancel(order, call.shop)) return { canceled: false, errorCode: 'REMORSE_PERIOD_OVER' };
  const { bag, quoted, record } = order;
  const { catalogue, clock, giftCards } = call.shop;
  for (const { variant, quantity, storeId } of bag.lines) catalogue.takeStock(variant, -quantity, storeId);
  const card = bag.giftCard && giftCards.get(bag.giftCard);
  if (card) card.balance += quoted.paidByGiftCard;
  const { usedVouchers = [] } = bag.member ?? {};
  for (const { offer } of quoted.applied) {
    const index = usedVouchers.indexOf(offer.voucher ?? '');
    if (index >= 0) usedVouchers.splice(index, 1);
  }
  if (bag.member) bag.member.earnedCoins = bag.member.earnedCoins.filter(({ benefit }) => benefit.id !== record.code);
  order.cancelled = clock.now();
  return { canceled: true };
};

const listStorePurchases: Handler = (call): StorePurchaseList => {
  const { profile } = requireStoreCustomer(call);
  const purchase_history = storePurchasesOf(profile.uid, call.shop);
  if (!purchase_history.length) throw new Refusal(404, { message: 'Resource NOT Found' });
  return { email_id: profile.uid, purchase_history };
};

const readStorePurchase: Handler = (call) => {
  const { profile } = requireStoreCustomer(call);
  const transactionId = call.body.unique_transaction_id;
  const purchase = storePurchasesOf(profile.uid, call.shop).find(
    ({ unique_transaction_id }) => unique_transaction_id === transactionId,
  );
  if (!purchase) throw new Refusal(404, { message: 'Resource NOT Found' });
  return purchase;
};

export const orderRoutes = {
  'GET /users/:user/omniOrderList': listOrders,
  'GET /users/:user/orders/:order': readOrder,
};

export const orderServiceRoutes = {
  'POST /orderDetails': readOrderDetails,
  'POST /api/storeorder/v1/history': listStorePurchases,
  'POST /api/storeorder/v1/details': readStorePurchase,
};

/** Only orders that have been sent can be returned. */
const startReturn: Handler = (call) => {
  const { code, shippingGroup } = orderDetails(requireOrder(call, call.params.order), call.shop);
  const message = { severity: 'ERROR', description: 'The order has not been sent yet' };
  return { ReturnOrder: { OrderNo: code, ...(!shippingGroup && { messages: { message } }) } };
};

export const returnServiceRoutes = { 'POST /createOrUpdate/:order': startReturn };

export const cancelRoutes = { 'PATCH /orders/:order/cancel': cancelOrder };
