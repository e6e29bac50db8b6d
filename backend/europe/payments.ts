import { randomUUID } from 'node:crypto';
import type { CardPaymentReply, PaymentMethodsReply, PaymentPage } from '../../src/records/europe.ts';
import type { Order } from '../../src/records/order.ts';
import type { PaymentInfo, PaymentInfoList } from '../../src/records/payment.ts';
import { type Bag, requireBag } from '../cart/bags.ts';
import { quote } from '../cart/record.ts';
import { savePayment } from '../checkout/cards.ts';
import type { BankWord } from '../checkout/pages.ts';
import type { CountryCode } from '../countries.ts';
import { type Call, type Handler, Refusal, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { requireMember } from '../members/session.ts';
import { type Charge, check, placeOrder } from '../orders/place.ts';
import { bankPageOf, readAnswer } from './bank.ts';

/** A payment for which the bank or another company needs an answer from the shopper. */
export type OpenPayment = {
  id: string;
  bag: Bag;
  /** The total that the shopper agreed to pay. If the bag changes before the answer, the payment is refused. */
  total: number;
  charge: Charge;
  payment: PaymentInfo;
  asks: 'fingerprint' | 'challenge' | 'page';
  returnUrl: string;
  opened: number;
  /** The final answer. Later requests get the same one. */
  answer?: BankWord;
  order?: Order;
  /**
   * For payments on a bank's page: the bank charges the shopper and informs the shop itself, even if the app never gets
   * the answer.
   */
  take?: () => void;
};

/** A cancelled payment has its own error code. The app recognises all other failures by the missing order number. */
const failed = (errorCode: BankWord) =>
  new Refusal(200, errorCode === 'Cancelled' ? { errorCode, status: 'PAYMENTFAILED' } : { status: 'FAILED' });

const toPay = (bag: Bag, { shop }: Call): number => quote(bag, shop).total;

const paid = ({ code }: Order): CardPaymentReply => ({ status: 'SUCCESS', orderCode: code });

/** If the bank has already informed the shop, the order exists and is returned. Only the first request gets it. */
const unlessOrdered =
  (pay: Handler): Handler =>
  (call) => {
    const payment = call.shop.openPayments.get(String(call.body.paymentData));
    if (!payment?.order) return pay(call);
    const { order } = payment;
    payment.order = undefined;
    return paid(order);
  };

function open(call: Call, asked: Pick<OpenPayment, 'charge' | 'payment' | 'asks'>): OpenPayment {
  requireMember(call);
  const bag = requireBag(call);
  check(bag, call);
  const { body, shop } = call;
  const id = randomUUID();
  const total = toPay(bag, call);
  const payment = { ...asked, id, bag, total, returnUrl: String(body.returnUrl), opened: shop.clock.now() };
  shop.openPayments.set(id, payment);
  return payment;
}

function requireOpen(call: Call, asks: OpenPayment['asks'][]): OpenPayment {
  const bag = requireBag(call);
  const payment = call.shop.openPayments.get(String(call.body.paymentData));
  if (payment?.bag !== bag || !asks.includes(payment.asks)) {
    throw refusal('PaymentAuthorizationError', 'There is no such payment');
  }
  return payment;
}

/** The first answer to a payment is final. */
function settle(call: Call, open: OpenPayment, said: BankWord): Order {
  const { bag, total, charge, payment } = open;
  open.answer ??= toPay(bag, call) === total ? said : 'Refused';
  const { answer } = open;
  return placeOrder(call, ({ member }) => {
    if (answer !== 'Authorised') throw failed(answer);
    bag.payment = payment;
    if (payment.saved && member) savePayment(member, payment);
    return charge;
  });
}

const listCards: Handler = (call): PaymentInfoList => ({
  payments: requireMember(call).payments.filter(({ adyenSelectedReference }) => adyenSelectedReference),
});

const forgetCard: Handler = (call) => {
  const { payments } = requireMember(call);
  const index = payments.findIndex(({ id }) => id === call.params.id);
  if (index < 0) throw refusal('UnknownIdentifierError', `There is no saved card ${call.params.id}`);
  payments.splice(index, 1);
  return {};
};

/**
 * The countries that offer each payment method, and the code that orders store for it. Cards and PayPal work
 * everywhere.
 */
const ways: Record<string, { name: string; sign: string; countries: CountryCode[] }> = {
  bcmc: { name: 'Bancontact', sign: 'BCMC', countries: ['BE'] },
  directEbanking: { name: 'Sofort', sign: 'SUEW', countries: ['DE'] },
  dotpay: { name: 'Dotpay', sign: 'DOTP', countries: ['PL'] },
  eps: { name: 'EPS', sign: 'EPS', countries: ['AT'] },
  ideal: { name: 'iDEAL', sign: 'IDEA', countries: ['NL'] },
  klarna: { name: 'Klarna', sign: 'KLAN', countries: ['DE', 'FR', 'GB', 'NL', 'FI', 'SE', 'PL', 'AT', 'DK', 'NO'] },
  klarna_account: { name: 'Klarna: pay over time', sign: 'KLAC', countries: ['DE', 'FR', 'GB', 'NL'] },
  klarna_paynow: { name: 'Klarna: pay now', sign: 'KLPN', countries: ['DE', 'FR', 'GB', 'NL'] },
};
const banks = {
  ideal: ['Polderbank', 'Grachtenbank', 'Tulp Bank'],
  eps: ['Donaubank', 'Alpenbank'],
};
const issuers = (names: string[]) => [
  { key: 'issuer', type: 'select', items: names.map((name, i) => ({ id: String(1101 + i), name })) },
];

const offer: Handler = (call): PaymentMethodsReply => {
  const { country } = requireBag(call);
  const here = Object.entries(ways).filter(([, { countries }]) => countries.includes(country));
  return {
    paymentMethods: [
      { type: 'adyen_cc', name: 'Credit Card' },
      { type: 'paypal', name: 'PayPal' },
      ...here
        .filter(([type]) => type !== 'ideal')
        .map(([type, { name }]) => ({ type, name, ...(type === 'eps' && { details: issuers(banks.eps) }) })),
    ],
    groups: [{ name: 'Credit Card', types: ['visa', 'mc', 'amex', 'visa_dankort'] }],
    ...(country === 'NL' && {
      idealpayissuerList: { type: 'ideal', name: 'iDEAL', details: issuers(banks.ideal) },
    }),
  };
};

const chargeCard = ({ cardType, cardNumber }: PaymentInfo): Charge => ({
  option: 'CREDIT_CARD',
  method: 'card',
  cardType: cardType?.code,
  cardNumber,
});

/** A saved card is refused if its number ends in 0000. */
function payWithSavedCard(call: Call): CardPaymentReply {
  const { payments } = requireMember(call);
  requireFields(call.body, ['encryptedSecurityCode']);
  const card = payments.find(({ adyenSelectedReference }) => adyenSelectedReference === call.body.selectedReference);
  if (!card) throw refusal('UnknownIdentifierError', 'There is no such saved card');
  const order = placeOrder(call, (bag) => {
    if (card.cardNumber?.endsWith('0000')) throw failed('Refused');
    bag.payment = card;
    return chargeCard(card);
  });
  return paid(order);
}

const browserFields = ['returnUrl', 'browserInfo', 'channel'];
const cardFields = ['encryptedCardNumber', 'encryptedExpiryMonth', 'encryptedExpiryYear', 'cardHolder', 'origin'];

/**
 * The holder's name decides: "Declined" is refused, "Trusted" pays at once, and all others must answer the bank's
 * questions.
 */
function askHolder(call: Call): CardPaymentReply {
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
    expiryMonth: '09',
    expiryYear: '2031',
    saved: body.rememberTheseDetails === true,
  };
  const asks = body.type === 'bcmc' ? 'page' : 'fingerprint';
  const opened = open(call, { charge: chargeCard(payment), payment, asks });
  if (/\bdeclined\b/i.test(holder)) return paid(settle(call, opened, 'Refused'));
  if (/\btrusted\b/i.test(holder)) return paid(settle(call, opened, 'Authorised'));
  const paymentData = opened.id;
  return asks === 'page'
    ? { status: 'REDIRECTSHOPPER', issueUrl: bankPageOf(shop, paymentData), paymentData }
    : { status: 'IDENTIFYSHOPPER', fingerPrintToken: randomUUID(), paymentData };
}

const payByCard: Handler = (call): CardPaymentReply => {
  const { body } = call;
  requireFields(body, ['paymentMethod']);
  if (body.termsAccepted !== true) throw refusal('ValidationError', 'The terms are not accepted');
  return body.selectedReference ? payWithSavedCard(call) : askHolder(call);
};

/** Handles the answer of a bank's page. Takes the field with the answer, and the other required fields. */
const readPage =
  (said: string, fields: string[]): Handler =>
  async (call): Promise<CardPaymentReply> => {
    requireFields(call.body, [said, 'paymentData', ...fields]);
    const payment = requireOpen(call, ['page']);
    return paid(settle(call, payment, await readAnswer(call.body[said], payment)));
  };

/** The bank first identifies the phone ("fingerprint"), then asks the shopper to confirm the payment ("challenge"). */
const readAnswerToBank: Handler = (call): CardPaymentReply => {
  const { fingerPrintResult, challengeResult, paymentData } = call.body;
  const payment = requireOpen(call, ['fingerprint', 'challenge']);
  if (payment.asks === 'challenge' && challengeResult !== undefined)
    return paid(settle(call, payment, challengeResult === 'staged-challenge' ? 'Authorised' : 'Refused'));
  if (fingerPrintResult !== 'staged-fingerprint') throw failed('Refused');
  payment.asks = 'challenge';
  return { status: 'CHALLENGESHOPPER', challengeToken: randomUUID(), paymentData: String(paymentData) };
};

/** The bank does not know the shop's orders: a shopper who pays twice is charged twice. */
function takeOnPage(call: Call, open: OpenPayment) {
  const { bag, total } = open;
  const { bags, books } = call.shop;
  if (open.answer) return;
  if (bags.find(bag.guid)) {
    open.order = settle(call, open, 'Authorised');
    return;
  }
  open.answer = 'Authorised';
  books.charged.push({ guid: bag.guid, total });
}

const openPage: Handler = (call): PaymentPage => {
  const { body, shop } = call;
  requireFields(body, ['paymentMethod', ...browserFields]);
  if (body.termsAccepted !== 'true') throw refusal('ValidationError', 'The terms are not accepted');
  const method = String(body.paymentMethod);
  const { country } = requireBag(call);
  const way = ways[method];
  if (method !== 'paypal' && !way?.countries.includes(country)) {
    throw refusal('PaymentAuthorizationError', `Nobody pays with ${method} here`);
  }
  if (Object.hasOwn(banks, method)) requireFields(body, ['issuerId']);
  const payment: PaymentInfo = { id: randomUUID(), saved: false };
  // Bancontact is a card.
  const option = method === 'paypal' ? 'PAYPAL' : method === 'bcmc' ? 'CREDIT_CARD' : 'OTHERS';
  const charge: Charge = { option, method, cardType: way?.sign };
  const opened = open(call, { charge, payment, asks: 'page' });
  opened.take = () => takeOnPage(call, opened);
  const { id: paymentData } = opened;
  return { status: 'REDIRECTSHOPPER', paymentMethod: method, location: bankPageOf(shop, paymentData), paymentData };
};

const checkout = '/users/:user/carts/:cart/checkout/payment/adyen';

export const paymentRoutes = {
  'GET /users/:user/paymentdetails/adyen': listCards,
  'DELETE /users/:user/paymentdetails/adyen/:id': forgetCard,
  [`GET ${checkout}/initiate-checkout`]: offer,
  [`POST ${checkout}/place-order`]: payByCard,
  [`POST ${checkout}/payment-details/authorise-3d-adyen-response`]: readPage('paRes', ['md']),
  [`POST ${checkout}/payment-details/3ds2-adyen-response`]: readAnswerToBank,
  [`POST ${checkout}/hpp-place-order`]: openPage,
  [`POST ${checkout}/hpp-payment-details`]: unlessOrdered(readPage('redirectResult', ['paymentMethod'])),
};
