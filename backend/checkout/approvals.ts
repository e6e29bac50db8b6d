import { randomUUID } from 'node:crypto';
import type { AfterpayOrder, PaymentInfo } from '../../src/records/payment.ts';
import { type Bag, requireBag } from '../cart/bags.ts';
import { calculateQuote } from '../cart/record.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { requireRecord } from '../http/fields.ts';
import { exampleAddressIn } from '../members/addressServices.ts';
import { moneyRecord } from '../money.ts';
import { placeOrder } from '../orders/place.ts';
import { createApprovalPage, createExpiredPaymentPage, requireLocalUrl } from './pages.ts';

/** A payment that the shopper must approve on another company's page. */
export type Approval = { bag: Bag; returnUrl: string; cancelUrl: string; payer: string };

function createApproval(call: Call, successUrl: unknown, cancellationUrl: unknown): string {
  const bag = requireBag(call);
  const token = randomUUID();
  const payer = `payer-${token.slice(0, 8)}`;
  call.shop.approvals.set(token, {
    bag,
    payer,
    returnUrl: requireLocalUrl(successUrl),
    cancelUrl: requireLocalUrl(cancellationUrl),
  });
  return token;
}

/** Returns the handler for the page on which the shopper approves or cancels the payment. */
const createApprovalPageHandler =
  (
    company: string,
    createButtons: (approval: Approval, token: string) => Parameters<typeof createApprovalPage>[2],
  ): Handler =>
  ({ query, shop }) => {
    const token = query.get('token') ?? '';
    const approval = shop.approvals.get(token);
    if (!approval) return createExpiredPaymentPage(company);
    const { toPay } = calculateQuote(approval.bag, shop);
    return createApprovalPage(company, moneyRecord(toPay, approval.bag.country), createButtons(approval, token));
  };

function requireApproval(call: Call, bag: Bag): Approval {
  const approval = call.shop.approvals.get(call.query.get('token') ?? '');
  if (approval?.bag !== bag) throw refusal('PaymentAuthorizationError', 'The payment token is unknown');
  return approval;
}

const startPaypal: Handler = (call) => createApproval(call, call.query.get('returnUrl'), call.query.get('cancelUrl'));

const showPaypalPage = createApprovalPageHandler('PayPal', ({ returnUrl, cancelUrl, payer }, token) => [
  ['agree', 'Agree and pay', `${returnUrl}&token=${token}&PayerID=${payer}`],
  ['cancel', 'Cancel', cancelUrl],
]);

const handlePaypalAnswer: Handler = (call): PaymentInfo => {
  const bag = requireBag(call);
  const { payer } = requireApproval(call, bag);
  if (call.query.get('PayerID') !== payer) throw refusal('PaymentAuthorizationError', 'The payer did not agree');
  const paypalUserId = bag.member?.profile.uid ?? bag.address?.email ?? 'pat@example.com';
  bag.payment = { id: payer, type: 'PAYPAL', paypalUserId, saved: false };
  // Shoppers who pay directly from the bag have not chosen an address yet, so the PayPal account provides it.
  bag.address ??= bag.member?.addresses.find(({ defaultAddress }) => defaultAddress) ?? {
    ...exampleAddressIn(bag.country),
    id: payer,
    firstName: 'Pat',
    lastName: 'Payer',
    email: paypalUserId,
  };
  return bag.payment;
};

const cancelPaypal: Handler = (call) => {
  const bag = requireBag(call);
  if (bag.payment?.type === 'PAYPAL') bag.payment = undefined;
  for (const [token, approval] of call.shop.approvals) if (approval.bag === bag) call.shop.approvals.delete(token);
  return {};
};

const payWithPaypal: Handler = (call) =>
  placeOrder(call, (bag) => {
    const { payer } = requireApproval(call, bag);
    if (bag.payment?.id !== payer) throw refusal('PaymentAuthorizationError', 'The payer has not agreed yet');
    return { option: 'PAYPAL', method: 'paypal', userId: bag.payment.paypalUserId };
  });

const startAfterpay: Handler = (call): AfterpayOrder => {
  const { redirectConfirmUrl, redirectCancelUrl } = requireRecord(call.body, 'merchant');
  const token = createApproval(call, redirectConfirmUrl, redirectCancelUrl);
  const expires = new Date(call.shop.clock.now() + 3_600_000).toISOString();
  return { token, expires };
};

// The token must come last: the app treats everything after "orderToken=" as the token.
const showAfterpayPage = createApprovalPageHandler('Afterpay', ({ returnUrl, cancelUrl }, token) => [
  ['agree', 'Agree and pay', `${returnUrl}?status=SUCCESS&orderToken=${token}`],
  ['cancel', 'Cancel', `${cancelUrl}?status=CANCELLED&orderToken=${token}`],
  ['fail', 'Pay with a card that is refused', `${cancelUrl}?status=FAILURE&orderToken=${token}`],
]);

const captureAfterpay: Handler = (call) => {
  const { code } = placeOrder(call, (bag) => {
    requireApproval(call, bag);
    bag.payment = { id: randomUUID(), type: 'AFTERPAY' };
    return { option: 'AFTERPAY', method: 'afterPay' };
  });
  return { merchantReference: code, status: 'APPROVED' };
};

const paypalPath = '/users/:user/carts/:cart/checkout/payment/cybersource/paypal';
const afterpayPath = '/users/:user/carts/:cart/checkout/payment/afterpay';

export const paypalRoutes = {
  [`POST ${paypalPath}/start-flow`]: startPaypal,
  [`POST ${paypalPath}/start-flow/express`]: startPaypal,
  [`GET ${paypalPath}/handle-response`]: handlePaypalAnswer,
  [`GET ${paypalPath}/cancel`]: cancelPaypal,
  [`POST ${paypalPath}/place-order`]: payWithPaypal,
};
export const paypalPages = { 'GET /checkoutnow': showPaypalPage };

export const afterpayRoutes = {
  [`POST ${afterpayPath}/create-order`]: startAfterpay,
  [`GET ${afterpayPath}/capture-payment`]: captureAfterpay,
};
export const afterpayPages = { 'GET /us/checkout': showAfterpayPage };
