import { randomUUID } from 'node:crypto';
import type { Order } from '../../src/records/order.ts';
import type { ApplicablePayment } from '../../src/records/payment.ts';
import { baseStore } from '../baseStores/baseStores.ts';
import { type Bag, cartNotFoundRefusal, requireBag } from '../cart/bags.ts';
import { calculateQuote } from '../cart/record.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { isRecord, requireFields } from '../http/fields.ts';
import { requireToken } from '../members/session.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { completeOrder, recordOrder, requireOrderable } from '../orders/place.ts';
import { requireReservations } from './reservations.ts';

/** India's payment methods. `c_paymentType` is the payment provider's name for each. */
const paymentMethods = [
  { id: 'CREDIT_DEBIT_CARD', name: 'Credit / Debit Card', c_paymentType: 'scheme' },
  { id: 'NETBANKING', name: 'Net Banking', c_paymentType: 'onlinebanking_IN' },
  { id: 'UPI', name: 'UPI', c_paymentType: 'payu_IN_upi' },
  { id: 'WALLET', name: 'Wallets', c_paymentType: 'wallet_IN' },
  { id: 'COD', name: 'Cash on Delivery', c_paymentType: 'COD' },
] satisfies ApplicablePayment[];

const listPaymentMethods: Handler = (call) => {
  requireBag(call);
  return { applicable_payment_methods: paymentMethods };
};

/** The highest amount that can be paid in cash, in the currency's smallest unit. */
const maxCashAmount = (baseStore('IN').sitePreferencesforAMAmarket?.c_codEnableAmount ?? 0) * 100;

const choosePaymentMethod: Handler = (call) => {
  const bag = requireBag(call);
  const { payment_method_id: id, amount } = call.body;
  const method = paymentMethods.find((candidate) => candidate.id === id);
  if (!method) throw refusal('ValidationError', `Nobody can pay by ${id}`);
  const { total } = calculateQuote(bag, call.shop);
  if (Math.round(Number(amount) * 100) !== total)
    throw refusal('ValidationError', 'The amount is not that of the cart');
  if (id === 'COD' && total > maxCashAmount) throw refusal('ValidationError', 'That is too much cash for the courier');
  bag.payment = { id: randomUUID(), cardType: { code: method.id, name: method.name }, saved: false };
  return { payment_instrument_id: bag.payment.id };
};

/** Creates an order that is not paid yet. The bag stays until the order is paid. */
const createOrder: Handler = (call): Order => {
  const { body, params, shop } = call;
  requireFields(body, ['basket_id', 'cartId', 'orderChannelType']);
  const bag = requireBag({ ...call, params: { ...params, cart: String(body.basket_id) } });
  requireOrderable(bag, call);
  requireReservations(bag, call);
  const { payment } = bag;
  const method = payment?.cardType?.code;
  if (!payment || !method) throw refusal('PaymentAuthorizationError', 'Nobody has said how to pay');
  const order = recordOrder(bag, { option: method === 'COD' ? 'COD' : 'ONLINE', method }, shop, shop.clock.now());
  order.isUnpaid = true;
  // Each attempt to pay creates a new order. Earlier orders stay, because the bank's page for them may still be open.
  shop.bags.assignNewOrderNumber(bag);
  return { ...order.record, amaPaymentInfo: { payment_instrument_id: payment.id } };
};

export function requireOrder(call: Call, number: unknown): PlacedOrder {
  const { member } = requireToken(call);
  const order = call.shop.orders.find(String(number));
  // A guest may have signed in after creating the order, so members can also pay an order without a member.
  if (!order || (order.bag.member && order.bag.member !== member) || order.bag.country !== 'IN') {
    throw refusal('UnknownIdentifierError', `There is no order ${number}`);
  }
  return order;
}

function confirmOrder(order: PlacedOrder, call: Call) {
  const { bags } = call.shop;
  const bag: Bag | undefined = bags.find(order.bag.guid);
  // The app can report a payment twice. The first report has closed the bag, so the second one changes nothing.
  if (!bag) return;
  order.isUnpaid = false;
  completeOrder(order, call.shop);
  bags.close(bag);
}

/** The app reports how the payment ended. The shop accepts this without asking the payment provider. */
const reportPayment: Handler = (call) => {
  const { body, params } = call;
  requireFields(body, ['orderId', 'paymentGateway', 'paymentInstrument', 'paymentsCustomAttributes']);
  const order = requireOrder(call, body.orderId);
  const { record, quoted } = order;
  if (record.guid !== params.cart) throw cartNotFoundRefusal();
  const attributes = isRecord(body.paymentsCustomAttributes) ? body.paymentsCustomAttributes : {};
  if (attributes.c_Adyen_value !== quoted.total)
    throw refusal('ValidationError', 'The amount is not that of the order');

  if ((body.paymentGateway === 'COD') !== (record.paymentMethod === 'COD'))
    throw refusal('ValidationError', 'That is not how the order is paid');
  if (body.paymentStatus !== 'Failed') confirmOrder(order, call);
  return {};
};

export const cartServiceRoutes = {
  'GET /users/:user/carts/:cart/payment_methods': listPaymentMethods,
  'POST /users/:user/orders': createOrder,
  'POST /users/:user/carts/:cart/placeOrder': reportPayment,
};
export const paymentInstrumentRoutes = { 'POST /users/:user/carts/:cart/payment_instruments': choosePaymentMethod };
