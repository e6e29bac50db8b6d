import { randomUUID } from 'node:crypto';
import type { CardPaymentReply, PaymentMethodsReply, PaymentPage } from '../../src/records/europe.ts';
import type { Order } from '../../src/records/order.ts';
import type { PaymentInfo, PaymentInfoList } from '../../src/records/payment.ts';
import { type Bag, requireBag } from '../cart/bags.ts';
import { calculateQuote } from '../cart/record.ts';
import { savePayment } from '../checkout/cards.ts';
import type { BankAnswer } from '../checkout/pages.ts';
import type { CountryCode } from '../countries.ts';
import { type Call, type Handler, Refusal, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { createCardExpiry } from '../members/seeds.ts';
import { requireMember } from '../members/session.ts';
import { type Charge, placeOrder, requireOrderable } from '../orders/place.ts';
import { bankPageUrl, readBankAnswer } from './bank.ts';

/** A payment that the shopper must still confirm, for example on the bank's page. */
export type OpenPayment = {
  id: string;
  bag: Bag;
  /**
   * The total that the shopper agreed to pay. If the total of the bag changes before the bank answers, the payment is
   * refused.
   */
  total: number;
  charge: Charge;
  payment: PaymentInfo;
  pendingStep: 'fingerprint' | 'challenge' | 'page';
  returnUrl: string;
  openedAt: number;
  /** The bank's final answer. Later requests for this payment get the same answer. */
  answer?: BankAnswer;
  order?: Order;
  /**
   * Only for payments on a bank's page. The bank calls this function when the shopper pays there, so the order is
   * placed even if the app never gets the bank's answer.
   */
  chargeOnPage?: () => void;
};

/** A cancelled payment has its own error code. The app recognises all other failures by the missing order number. */
const paymentFailure = (errorCode: BankAnswer) =>
  new Refusal(200, errorCode === 'Cancelled' ? { errorCode, status: 'PAYMENTFAILED' } : { status: 'FAILED' });

const totalOf = (bag: Bag, { shop }: Call): number => calculateQuote(bag, shop).total;

const paymentSuccess = ({ code }: Order): CardPaymentReply => ({ status: 'SUCCESS', orderCode: code });

/**
 * If the shopper has paid on the bank's page, the order already exists. The app's first request after the payment gets
 * this order, and any later request fails.
 */
const returnExistingOrder =
  (pay: Handler): Handler =>
  (call) => {
    const payment = call.shop.openPayments.get(String(call.body.paymentData));
    if (!payment?.order) return pay(call);
    const { order } = payment;
    payment.order = undefined;
    return paymentSuccess(order);
  };

function createOpenPayment(call: Call, fields: Pick<OpenPayment, 'charge' | 'payment' | 'pendingStep'>): OpenPayment {
  requireMember(call);
  const bag = requireBag(call);
  requireOrderable(bag, call);
  const { body, shop } = call;
  const id = randomUUID();
  const total = totalOf(bag, call);
  const payment = { ...fields, id, bag, total, returnUrl: String(body.returnUrl), openedAt: shop.clock.now() };
  shop.openPayments.set(id, payment);
  return payment;
}

function requireOpenPayment(call: Call, allowedSteps: OpenPayment['pendingStep'][]): OpenPayment {
  const bag = requireBag(call);
  const payment = call.shop.openPayments.get(String(call.body.paymentData));
  if (payment?.bag !== bag || !allowedSteps.includes(payment.pendingStep)) {
    throw refusal('PaymentAuthorizationError', 'There is no such payment');
  }
  return payment;
}

/** Places the order if the bank authorises the payment. The bank's first answer is final. */
function finishPayment(call: Call, pending: OpenPayment, bankAnswer: BankAnswer): Order {
  const { bag, total, charge, payment } = pending;
  pending.answer ??= totalOf(bag, call) === total ? bankAnswer : 'Refused';
  const { answer } = pending;
  return placeOrder(call, ({ member }) => {
    if (answer !== 'Authorised') throw paymentFailure(answer);
    bag.payment = payment;
    if (payment.saved && member) savePayment(member, payment);
    return charge;
  });
}

const listSavedCards: Handler = (call): PaymentInfoList => ({
  payments: requireMember(call).payments.filter(({ adyenSelectedReference }) => adyenSelectedReference),
});

const removeSavedCard: Handler = (call) => {
  const { payments } = requireMember(call);
  const index = payments.findIndex(({ id }) => id === call.params.id);
  if (index < 0) throw refusal('UnknownIdentifierError', `There is no saved card ${call.params.id}`);
  payments.splice(index, 1);
  return {};
};

/**
 * The countries that offer each payment method. `storedCode` is the name of the method in an order. Credit cards and
 * PayPal are missing here, because all countries offer them.
 */
const paymentMethods: Record<string, { name: string; storedCode: string; countries: CountryCode[] }> = {
  bcmc: { name: 'Bancontact', storedCode: 'BCMC', countries: ['BE'] },
  directEbanking: { name: 'Sofort', storedCode: 'SUEW', countries: ['DE'] },
  dotpay: { name: 'Dotpay', storedCode: 'DOTP', countries: ['PL'] },
  eps: { name: 'EPS', storedCode: 'EPS', countries: ['AT'] },
  ideal: { name: 'iDEAL', storedCode: 'IDEA', countries: ['NL'] },
  klarna: {
    name: 'Klarna',
    storedCode: 'KLAN',
    countries: ['DE', 'FR', 'GB', 'NL', 'FI', 'SE', 'PL', 'AT', 'DK', 'NO'],
  },
  klarna_account: { name: 'Klarna: pay over time', storedCode: 'KLAC', countries: ['DE', 'FR', 'GB', 'NL'] },
  klarna_paynow: { name: 'Klarna: pay now', storedCode: 'KLPN', countries: ['DE', 'FR', 'GB', 'NL'] },
};
const banksByMethod = {
  ideal: ['Polderbank', 'Grachtenbank', 'Tulp Bank'],
  eps: ['Donaubank', 'Alpenbank'],
};
const issuerFields = (names: string[]) => [
  { key: 'issuer', type: 'select', items: names.map((name, i) => ({ id: String(1101 + i), name })) },
];

const listPaymentMethods: Handler = (call): PaymentMethodsReply => {
  const { country } = requireBag(call);
  const localMethods = Object.entries(paymentMethods).filter(([, { countries }]) => countries.includes(country));
  return {
    paymentMethods: [
      { type: 'adyen_cc', name: 'Credit Card' },
      { type: 'paypal', name: 'PayPal' },
      ...localMethods
        .filter(([type]) => type !== 'ideal')
        .map(([type, { name }]) => ({
          type,
          name,
          ...(type === 'eps' && { details: issuerFields(banksByMethod.eps) }),
        })),
    ],
    groups: [{ name: 'Credit Card', types: ['visa', 'mc', 'amex', 'visa_dankort'] }],
    ...(country === 'NL' && {
      idealpayissuerList: { type: 'ideal', name: 'iDEAL', details: issuerFields(banksByMethod.ideal) },
    }),
  };
};

const cardCharge = ({ cardType, cardNumber }: PaymentInfo): Charge => ({
  option: 'CREDIT_CARD',
  method: 'card',
  cardType: cardType?.code,
  cardNumber,
});

/** To try out a refusal: a saved card is refused if its number ends in 0000. */
function payWithSavedCard(call: Call): CardPaymentReply {
  const { payments } = requireMember(call);
  requireFields(call.body, ['encryptedSecurityCode']);
  const card = payments.find(({ adyenSelectedReference }) => adyenSelectedReference === call.body.selectedReference);
  if (!card) throw refusal('UnknownIdentifierError', 'There is no such saved card');
  const order = placeOrder(call, (bag) => {
    if (card.cardNumber?.endsWith('0000')) throw paymentFailure('Refused');
    bag.payment = card;
    return cardCharge(card);
  });
  return paymentSuccess(order);
}

const browserFields = ['returnUrl', 'browserInfo', 'channel'];
const cardFields = ['encryptedCardNumber', 'encryptedExpiryMonth', 'encryptedExpiryYear', 'cardHolder', 'origin'];

/**
 * The cardholder's name decides the outcome: "Declined" is refused, and "Trusted" pays at once. With any other name,
 * the shopper must first confirm the payment.
 */
function payWithNewCard(call: Call): CardPaymentReply {
  const { body, shop } = call;
  requireFields(body, [...cardFields, ...browserFields]);
  const holder = String(body.cardHolder);
  const id = randomUUID();
  const payment: PaymentInfo = {
    id,
    adyenSelectedReference: `card-${id.slice(0, 8)}`,
    accountHolderName: holder,
    cardNumber: '************1111',
    cardType: { code: body.type === 'bcmc' ? 'BCMC' : 'VISA' },
    ...createCardExpiry(shop.clock.now()),
    saved: body.rememberTheseDetails === true,
  };
  const pendingStep = body.type === 'bcmc' ? 'page' : 'fingerprint';
  const opened = createOpenPayment(call, { charge: cardCharge(payment), payment, pendingStep });
  if (/\bdeclined\b/i.test(holder)) return paymentSuccess(finishPayment(call, opened, 'Refused'));
  if (/\btrusted\b/i.test(holder)) return paymentSuccess(finishPayment(call, opened, 'Authorised'));
  const paymentData = opened.id;
  return pendingStep === 'page'
    ? { status: 'REDIRECTSHOPPER', issueUrl: bankPageUrl(shop, paymentData), paymentData }
    : { status: 'IDENTIFYSHOPPER', fingerPrintToken: randomUUID(), paymentData };
}

const payByCard: Handler = (call): CardPaymentReply => {
  const { body } = call;
  requireFields(body, ['paymentMethod']);
  if (body.termsAccepted !== true) throw refusal('ValidationError', 'The terms are not accepted');
  return body.selectedReference ? payWithSavedCard(call) : payWithNewCard(call);
};

/**
 * Handles the bank's answer that the app brings back from the bank's page. `answerField` is the name of the request's
 * field with this answer, and `fields` are the names of its other required fields.
 */
const handlePageAnswer =
  (answerField: string, fields: string[]): Handler =>
  async (call): Promise<CardPaymentReply> => {
    requireFields(call.body, [answerField, 'paymentData', ...fields]);
    const payment = requireOpenPayment(call, ['page']);
    return paymentSuccess(finishPayment(call, payment, await readBankAnswer(call.body[answerField], payment)));
  };

/**
 * The bank first identifies the phone ("fingerprint"). Then it asks the shopper to confirm the payment ("challenge").
 */
const handleConfirmation: Handler = (call): CardPaymentReply => {
  const { fingerPrintResult, challengeResult, paymentData } = call.body;
  const payment = requireOpenPayment(call, ['fingerprint', 'challenge']);
  if (payment.pendingStep === 'challenge' && challengeResult !== undefined)
    return paymentSuccess(
      finishPayment(call, payment, challengeResult === 'staged-challenge' ? 'Authorised' : 'Refused'),
    );
  if (fingerPrintResult !== 'staged-fingerprint') throw paymentFailure('Refused');
  payment.pendingStep = 'challenge';
  return { status: 'CHALLENGESHOPPER', challengeToken: randomUUID(), paymentData: String(paymentData) };
};

/**
 * The bank does not know the shop's orders. If the bag has already been ordered, the bank charges the shopper a second
 * time, and `books` records this for tests.
 */
function chargeOnBankPage(call: Call, pending: OpenPayment) {
  const { bag, total } = pending;
  const { bags, books } = call.shop;
  if (pending.answer) return;
  if (bags.find(bag.guid)) {
    pending.order = finishPayment(call, pending, 'Authorised');
    return;
  }
  pending.answer = 'Authorised';
  books.charged.push({ guid: bag.guid, total });
}

const openBankPage: Handler = (call): PaymentPage => {
  const { body, shop } = call;
  requireFields(body, ['paymentMethod', ...browserFields]);
  if (body.termsAccepted !== 'true') throw refusal('ValidationError', 'The terms are not accepted');
  const method = String(body.paymentMethod);
  const { country } = requireBag(call);
  const methodDetails = paymentMethods[method];
  if (method !== 'paypal' && !methodDetails?.countries.includes(country)) {
    throw refusal('PaymentAuthorizationError', `Nobody pays with ${method} here`);
  }
  if (Object.hasOwn(banksByMethod, method)) requireFields(body, ['issuerId']);
  const payment: PaymentInfo = { id: randomUUID(), saved: false };
  // "bcmc" is Bancontact, which is a card.
  const option = method === 'paypal' ? 'PAYPAL' : method === 'bcmc' ? 'CREDIT_CARD' : 'OTHERS';
  const charge: Charge = { option, method, cardType: methodDetails?.storedCode };
  const opened = createOpenPayment(call, { charge, payment, pendingStep: 'page' });
  opened.chargeOnPage = () => chargeOnBankPage(call, opened);
  const { id: paymentData } = opened;
  return { status: 'REDIRECTSHOPPER', paymentMethod: method, location: bankPageUrl(shop, paymentData), paymentData };
};

const checkoutPath = '/users/:user/carts/:cart/checkout/payment/adyen';

export const paymentRoutes = {
  'GET /users/:user/paymentdetails/adyen': listSavedCards,
  'DELETE /users/:user/paymentdetails/adyen/:id': removeSavedCard,
  [`GET ${checkoutPath}/initiate-checkout`]: listPaymentMethods,
  [`POST ${checkoutPath}/place-order`]: payByCard,
  [`POST ${checkoutPath}/payment-details/authorise-3d-adyen-response`]: handlePageAnswer('paRes', ['md']),
  [`POST ${checkoutPath}/payment-details/3ds2-adyen-response`]: handleConfirmation,
  [`POST ${checkoutPath}/hpp-place-order`]: openBankPage,
  [`POST ${checkoutPath}/hpp-payment-details`]: returnExistingOrder(
    handlePageAnswer('redirectResult', ['paymentMethod']),
  ),
};
