import { randomUUID } from 'node:crypto';
import type { PaymentReply } from '../../src/records/india.ts';
import {
  type BankAnswer,
  createBackToShopPage,
  createBankPage,
  createExpiredPaymentPage,
  isAppLink,
  isBankAnswer,
  requireLocalUrl,
} from '../checkout/pages.ts';
import { type Call, type Handler, Refusal, refusal, type Shop } from '../http/call.ts';
import { isRecord, requireFields } from '../http/fields.ts';
import { requireToken } from '../members/session.ts';
import { moneyRecord } from '../money.ts';
import type { PlacedOrder } from '../orders/orders.ts';
import { requireOrder } from './checkout.ts';

/** A payment that waits for the shopper on the bank's page. */
export type BankVisit = { order: PlacedOrder; returnUrl: string; result?: BankAnswer };

/** The key for the payment provider's card form. */
const readCardFormKey: Handler = (call) => {
  requireToken(call);
  return { api_key: 'test_'.padEnd(37, '0') };
};

const merchantAccount = 'VellKessor_Merchant_Local';
const bankPageUrl = ({ origin }: Shop) => `${origin.replace('//', '//payments.')}/india/bank`;

/**
 * Ends the payment, and charges the shopper if the bank agrees. The bank's page also calls this, so the payment does
 * not depend on the app. The first answer is final: later calls return it again.
 */
function finishPayment(visit: Omit<BankVisit, 'returnUrl'>, bankAnswer: BankAnswer, { books }: Shop): PaymentReply {
  const { bag, record, quoted } = visit.order;
  const resultCode = visit.result ?? bankAnswer;
  const isRefused = resultCode === 'Refused' || resultCode === 'Cancelled';
  if (!visit.result && !isRefused) books.charged.push({ guid: bag.guid, total: quoted.total });
  visit.result = resultCode;
  return {
    resultCode,
    pspReference: `PSP${record.code}`,
    merchantReference: record.code,
    amount: { currency: 'INR', value: quoted.total },
    ...(isRefused && { refusalReason: resultCode }),
  };
}

/**
 * The cardholder's name decides the outcome: "Declined" is refused, and "Trusted" pays at once. With any other name,
 * the bank's page opens.
 */
const resultForCardholder = (holder: unknown): BankAnswer | undefined => {
  if (/\bdeclined\b/i.test(String(holder))) return 'Refused';
  return /\btrusted\b/i.test(String(holder)) ? 'Authorised' : undefined;
};

const startPayment: Handler = (call): PaymentReply => {
  const { body, shop } = call;
  requireFields(body, ['paymentMethod', 'amount', 'reference', 'returnUrl', 'shopperReference', 'billingAddress']);
  const order = requireOrder(call, body.reference);
  const [method, amount] = [body.paymentMethod, body.amount].map((value) => (isRecord(value) ? value : {}));
  if (body.merchantAccount !== merchantAccount) throw new Refusal(403, { message: 'Unknown merchant' });
  if (amount?.currency !== 'INR' || amount.value !== String(order.quoted.total)) {
    throw refusal('ValidationError', 'The amount is not that of the order');
  }
  const paymentMethodType = String(method?.type);
  const isCard = paymentMethodType === 'scheme';
  if (isCard) requireFields(method ?? {}, ['encryptedCardNumber', 'encryptedExpiryMonth', 'encryptedExpiryYear']);
  const result = isCard && resultForCardholder(method?.holderName);
  if (result) return finishPayment({ order }, result, shop);

  const returnUrl = String(body.returnUrl);
  const token = randomUUID();
  shop.bankVisits.set(token, { order, returnUrl: isAppLink(returnUrl) ? returnUrl : requireLocalUrl(returnUrl) });
  const url = bankPageUrl(shop);
  return {
    resultCode: 'RedirectShopper',
    action: isCard
      ? { type: 'redirect', paymentMethodType, url, data: { MD: token, PaReq: 'question', TermUrl: returnUrl } }
      : { type: 'redirect', paymentMethodType, url: `${url}?MD=${token}` },
  };
};

/** The bank's page. Cards open it with a form, and all other payment methods with a link. */
const showBankPage: Handler = ({ body, query, shop }) => {
  const token = String(body.MD ?? query.get('MD'));
  const visit = shop.bankVisits.get(token);
  if (!visit) return createExpiredPaymentPage('Your bank');
  const { order, returnUrl } = visit;
  const answer = visit.result ?? query.get('answer') ?? '';
  if (isBankAnswer(answer)) {
    finishPayment(visit, answer, shop);
    return createBackToShopPage(`${returnUrl}?redirectResult=${token}.${answer}&type=complete`);
  }
  return createBankPage(moneyRecord(order.quoted.total, 'IN'), `${bankPageUrl(shop)}?MD=${token}`);
};

/**
 * In the browser and in tests, a simulated payment module shows the buttons of the bank's page. If it finds none, its
 * result is "staged-redirect", which authorises the latest payment.
 */
const resolveSimulatedResult = ({ shop }: Call, redirectResult: string): string => {
  if (redirectResult !== 'staged-redirect') return redirectResult;
  return `${[...shop.bankVisits.keys()].at(-1)}.Authorised`;
};

const readPaymentResult: Handler = (call): PaymentReply => {
  requireToken(call);
  const { details } = call.body;
  const [token = '', result = ''] = resolveSimulatedResult(
    call,
    String(isRecord(details) ? details.redirectResult : ''),
  ).split('.');
  const visit = call.shop.bankVisits.get(token);
  if (!visit || !isBankAnswer(result)) throw refusal('ValidationError', 'The redirect result is unknown');
  return finishPayment(visit, result, call.shop);
};

export const paymentRoutes = {
  'GET /users/:user/adyen/token': readCardFormKey,
  'POST /users/cart/checkout/adyen/payments': startPayment,
  'POST /users/cart/checkout/adyen/payments/details': readPaymentResult,
};
export const bankPages = { 'GET /india/bank': showBankPage, 'POST /india/bank': showBankPage };
