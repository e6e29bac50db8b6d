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
import { readAddress } from '../members/address.ts';
import type { Member } from '../members/members.ts';
import { placeOrder } from '../orders/place.ts';

// Created at the first use, because creating the keys would more than double the start-up time.
let keys: { keyId: string; privateKey: KeyObject; jwk: CardKey['jwk'] } | undefined;

function openKeys() {
  if (keys) return keys;
  const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const { n = '', e = '' } = createPublicKey(privateKey).export({ format: 'jwk' });
  const keyId = randomUUID();
  keys = { keyId, privateKey, jwk: { kty: 'RSA', use: 'enc', kid: keyId, n, e } };
  return keys;
}

const giveKey: Handler = (call): CardKey => {
  requireBag(call);
  const { keyId, jwk } = openKeys();
  return { keyId, jwk };
};

const tokenFault = (reason: string, message: string) =>
  new Refusal(400, { responseStatus: { status: 400, reason, message, details: [{ message }] } });

function readNumber(cipher: unknown): string {
  const key = { key: openKeys().privateKey, padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: 'sha256' };
  try {
    return privateDecrypt(key, Buffer.from(String(cipher), 'base64')).toString();
  } catch {
    throw tokenFault('DECRYPTION_ERROR', 'The card number cannot be deciphered');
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
const makeToken: Handler = ({ body, shop }): CardToken => {
  const { keyId, cardInfo } = body;
  if (keyId !== openKeys().keyId || !isRecord(cardInfo)) throw tokenFault('KEY_ERROR', 'The key is unknown');
  const number = readNumber(cardInfo.cardNumber);
  if (!isCardNumber(number)) throw tokenFault('VALIDATION_ERROR', 'Invalid card number format');
  const [month, year] = [String(cardInfo.cardExpirationMonth), String(cardInfo.cardExpirationYear)];
  if (!/^\d{4}$/.test(year)) throw tokenFault('VALIDATION_ERROR', 'Invalid expiry year format');
  const now = new Date(shop.clock.now());
  if (Date.UTC(Number(year), Number(month)) <= now.getTime()) {
    throw tokenFault('TOKENIZATION_ERROR', 'Token not created as the card is expired');
  }
  const token = randomUUID();
  const maskedPan = number.slice(0, 6) + 'X'.repeat(number.length - 10) + number.slice(-4);
  shop.cardTokens.add(token);
  return { keyId, token, maskedPan, cardType: String(cardInfo.cardType ?? ''), timestamp: now.getTime() };
};

const verifyToken: Handler = (call) => {
  requireBag(call);
  const { key, tokenizationResponse } = call.body;
  const reply = parseRecord(tokenizationResponse);
  const isOurs = isRecord(key) && key.keyId === openKeys().keyId;
  if (!isOurs || !call.shop.cardTokens.has(String(reply?.token))) {
    throw refusal('PaymentAuthorizationError', 'The card token was not verified');
  }
  return { verified: true };
};

export function savePayment({ payments }: Member, payment: PaymentInfo) {
  if (payment.defaultPayment) for (const other of payments) other.defaultPayment = false;
  payments.push({ ...payment, saved: true });
}

const readCard = (sent: UnknownRecord, site: string | undefined): PaymentInfo => ({
  id: randomUUID(),
  accountHolderName: String(sent.accountHolderName ?? ''),
  cardNumber: String(sent.cardNumber ?? '').replace(/.(?=.{4})/g, '*'),
  cardType: { code: String(isRecord(sent.cardType) ? sent.cardType.code : '') },
  expiryMonth: String(sent.expiryMonth ?? ''),
  expiryYear: String(sent.expiryYear ?? ''),
  defaultPayment: sent.defaultPayment === true,
  saved: sent.saved === true,
  billingAddress: isRecord(sent.billingAddress)
    ? { id: randomUUID(), ...readAddress(sent.billingAddress, site) }
    : undefined,
});

const chargeCard = ({ cardType, cardNumber }: PaymentInfo, method: string) => ({
  option: 'CREDIT_CARD' as const,
  method,
  cardType: cardType?.code,
  cardNumber,
});

const payWithNewCard: Handler = (call) => {
  const { body, params, shop } = call;
  return placeOrder(call, (bag) => {
    requireFields(body, ['subscriptionId', 'cardNumber', 'expiryMonth', 'expiryYear']);
    if (!shop.cardTokens.delete(String(body.subscriptionId))) {
      throw refusal('PaymentAuthorizationError', 'The card token is unknown');
    }
    const card = readCard(body, params.site);
    bag.payment = card;
    if (card.saved && bag.member) savePayment(bag.member, card);
    return chargeCard(card, 'newCC');
  });
};

const codeLength = ({ cardType }: PaymentInfo): number => (/^(amex|003)$/i.test(cardType?.code ?? '') ? 4 : 3);

const payWithSavedCard: Handler = (call) =>
  placeOrder(call, (bag) => {
    const card = bag.payment ?? bag.member?.payments.find(({ defaultPayment }) => defaultPayment);
    if (!card?.cardNumber) throw refusal('PaymentAuthorizationError', 'No card is chosen');
    const code = call.query.get('cvNumber') ?? '';
    if (!/^\d+$/.test(code) || code.length !== codeLength(card)) {
      throw new Refusal(400, { errorCode: 'InvalidSecurityCode', status: 'PAYMENTFAILED' });
    }
    bag.payment = card;
    return chargeCard(card, 'express');
  });

const setPayment = (bag: Bag, payment: PaymentInfo) => {
  bag.payment = payment;
  return {};
};

const addPayment: Handler = (call) => {
  const bag = requireBag(call);
  return setPayment(bag, readCard(requireRecord(call.body, 'paymentInfo'), call.params.site));
};

const choosePayment: Handler = (call) => {
  const bag = requireBag(call);
  const wanted = call.query.get('paymentDetailsId');
  const payment = bag.member?.payments.find(({ id }) => id === wanted);
  if (!payment) throw refusal('UnknownIdentifierError', `There is no saved payment ${wanted}`);
  return setPayment(bag, payment);
};

const place = '/users/:user/carts/:cart';

export const cardRoutes = {
  [`GET ${place}/checkout/payment/cybersource/flex/key`]: giveKey,
  [`POST ${place}/checkout/payment/cybersource/flex/verify-response`]: verifyToken,
  [`POST ${place}/checkout/payment/cybersource/flex/place-order`]: payWithNewCard,
  [`POST ${place}/checkout/payment/cybersource/token/authorization`]: payWithSavedCard,
  [`POST ${place}/paymentdetails`]: addPayment,
  [`PUT ${place}/paymentdetails`]: choosePayment,
};

export const cardServiceRoutes = { 'POST /cybersource/flex/v1/tokens': makeToken };
