import {
  constants,
  createPublicKey,
  generateKeyPairSync,
  type KeyObject,
  privateDecrypt,
  randomUUID,
} from 'node:crypto';
import type { CardKey, CardToken, PaymentInfo } from '../../src/records/payment.ts';
import { type Bag, requireBag } from '../cart/bags.ts';
import { type Handler, Refusal, refusal } from '../http/call.ts';
import { isRecord, parseRecord, requireFields, requireRecord, type UnknownRecord } from '../http/fields.ts';
import { parseAddress } from '../members/address.ts';
import { isCardValid, requireValidCard } from '../members/cardDates.ts';
import type { Member } from '../members/members.ts';
import { placeOrder } from '../orders/place.ts';

// The keys are created at their first use, because creating them would slow down every start of the back end.
let encryptionKeys: { keyId: string; privateKey: KeyObject; jwk: CardKey['jwk'] } | undefined;

function getEncryptionKeys() {
  if (encryptionKeys) return encryptionKeys;
  const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const { n = '', e = '' } = createPublicKey(privateKey).export({ format: 'jwk' });
  const keyId = randomUUID();
  encryptionKeys = { keyId, privateKey, jwk: { kty: 'RSA', use: 'enc', kid: keyId, n, e } };
  return encryptionKeys;
}

const readPublicKey: Handler = (call): CardKey => {
  requireBag(call);
  const { keyId, jwk } = getEncryptionKeys();
  return { keyId, jwk };
};

const tokenRefusal = (reason: string, message: string) =>
  new Refusal(400, { responseStatus: { status: 400, reason, message, details: [{ message }] } });

function decryptCardNumber(cipher: unknown): string {
  const key = { key: getEncryptionKeys().privateKey, padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: 'sha256' };
  try {
    return privateDecrypt(key, Buffer.from(String(cipher), 'base64')).toString();
  } catch {
    throw tokenRefusal('DECRYPTION_ERROR', 'The card number cannot be deciphered');
  }
}

/** Checks the length and the check digit. */
const isCardNumber = (number: string): boolean =>
  /^\d{12,19}$/.test(number) &&
  [...number].reverse().reduce((sum, digit, i) => {
    const value = Number(digit) * (i % 2 ? 2 : 1);
    return sum + (value > 9 ? value - 9 : value);
  }, 0) %
    10 ===
    0;

/** Exchanges an encrypted card number for a token. Only this service decrypts the number, and it does not store it. */
const createCardToken: Handler = ({ body, shop }): CardToken => {
  const { keyId, cardInfo } = body;
  if (keyId !== getEncryptionKeys().keyId || !isRecord(cardInfo)) throw tokenRefusal('KEY_ERROR', 'The key is unknown');
  const number = decryptCardNumber(cardInfo.cardNumber);
  if (!isCardNumber(number)) throw tokenRefusal('VALIDATION_ERROR', 'Invalid card number format');
  const [month, year] = [String(cardInfo.cardExpirationMonth), String(cardInfo.cardExpirationYear)];
  if (!/^\d{4}$/.test(year)) throw tokenRefusal('VALIDATION_ERROR', 'Invalid expiry year format');
  const now = shop.clock.now();
  if (!isCardValid(month, year, now)) {
    throw tokenRefusal('TOKENIZATION_ERROR', 'Token not created as the card is expired');
  }
  const token = randomUUID();
  const maskedPan = number.slice(0, 6) + 'X'.repeat(number.length - 10) + number.slice(-4);
  shop.cardTokens.add(token);
  return { keyId, token, maskedPan, cardType: String(cardInfo.cardType ?? ''), timestamp: now };
};

const verifyToken: Handler = (call) => {
  requireBag(call);
  const { key, tokenizationResponse } = call.body;
  const reply = parseRecord(tokenizationResponse);
  const isOurs = isRecord(key) && key.keyId === getEncryptionKeys().keyId;
  if (!isOurs || !call.shop.cardTokens.has(String(reply?.token))) {
    throw refusal('PaymentAuthorizationError', 'The card token was not verified');
  }
  return { verified: true };
};

export function savePayment({ payments }: Member, payment: PaymentInfo) {
  if (payment.defaultPayment) for (const other of payments) other.defaultPayment = false;
  payments.push({ ...payment, saved: true });
}

const parseCard = (record: UnknownRecord, site: string | undefined): PaymentInfo => ({
  id: randomUUID(),
  accountHolderName: String(record.accountHolderName ?? ''),
  cardNumber: String(record.cardNumber ?? '').replace(/.(?=.{4})/g, '*'),
  cardType: { code: String(isRecord(record.cardType) ? record.cardType.code : '') },
  expiryMonth: String(record.expiryMonth ?? ''),
  expiryYear: String(record.expiryYear ?? ''),
  defaultPayment: record.defaultPayment === true,
  saved: record.saved === true,
  billingAddress: isRecord(record.billingAddress)
    ? { id: randomUUID(), ...parseAddress(record.billingAddress, site) }
    : undefined,
});

const cardPaymentDetails = ({ cardType, cardNumber }: PaymentInfo, method: string) => ({
  option: 'CREDIT_CARD' as const,
  method,
  cardType: cardType?.code,
  cardNumber,
});

const payWithNewCard: Handler = (call) => {
  const { body, params, shop } = call;
  return placeOrder(call, (bag) => {
    requireFields(body, ['subscriptionId', 'cardNumber']);
    requireValidCard(body, shop.clock.now());
    if (!shop.cardTokens.delete(String(body.subscriptionId))) {
      throw refusal('PaymentAuthorizationError', 'The card token is unknown');
    }
    const card = parseCard(body, params.site);
    bag.payment = card;
    if (card.saved && bag.member) savePayment(bag.member, card);
    return cardPaymentDetails(card, 'newCC');
  });
};

const securityCodeLength = ({ cardType }: PaymentInfo): number => (/^(amex|003)$/i.test(cardType?.code ?? '') ? 4 : 3);

const payWithSavedCard: Handler = (call) =>
  placeOrder(call, (bag) => {
    const card = bag.payment ?? bag.member?.payments.find(({ defaultPayment }) => defaultPayment);
    if (!card?.cardNumber) throw refusal('PaymentAuthorizationError', 'No card is chosen');
    const code = call.query.get('cvNumber') ?? '';
    if (!/^\d+$/.test(code) || code.length !== securityCodeLength(card)) {
      throw new Refusal(400, { errorCode: 'InvalidSecurityCode', status: 'PAYMENTFAILED' });
    }
    bag.payment = card;
    return cardPaymentDetails(card, 'express');
  });

const setPayment = (bag: Bag, payment: PaymentInfo) => {
  bag.payment = payment;
  return {};
};

const addPayment: Handler = (call) => {
  const bag = requireBag(call);
  const payment = requireRecord(call.body, 'paymentInfo');
  if (payment.cardNumber) requireValidCard(payment, call.shop.clock.now());
  return setPayment(bag, parseCard(payment, call.params.site));
};

const choosePayment: Handler = (call) => {
  const bag = requireBag(call);
  const paymentId = call.query.get('paymentDetailsId');
  const payment = bag.member?.payments.find(({ id }) => id === paymentId);
  if (!payment) throw refusal('UnknownIdentifierError', `There is no saved payment ${paymentId}`);
  return setPayment(bag, payment);
};

const cartPath = '/users/:user/carts/:cart';

export const cardRoutes = {
  [`GET ${cartPath}/checkout/payment/cybersource/flex/key`]: readPublicKey,
  [`POST ${cartPath}/checkout/payment/cybersource/flex/verify-response`]: verifyToken,
  [`POST ${cartPath}/checkout/payment/cybersource/flex/place-order`]: payWithNewCard,
  [`POST ${cartPath}/checkout/payment/cybersource/token/authorization`]: payWithSavedCard,
  [`POST ${cartPath}/paymentdetails`]: addPayment,
  [`PUT ${cartPath}/paymentdetails`]: choosePayment,
};

export const cardServiceRoutes = { 'POST /cybersource/flex/v1/tokens': createCardToken };
