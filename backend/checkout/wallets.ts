import { randomUUID } from 'node:crypto';
import type { Address } from '../../src/records/address.ts';
import type {
  ApplePaySheet,
  GooglePaySheet,
  VenmoClientToken,
  WalletAuthorisation,
} from '../../src/records/payment.ts';
import { type Bag, requireBag } from '../cart/bags.ts';
import { availableDeliveryModes, setDeliveryAddress, setDeliveryMode, standardModeCode } from '../cart/delivery.ts';
import { calculateQuote } from '../cart/record.ts';
import { countries } from '../countries.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { isRecord, parseRecord, requireFields, requireRecord, type UnknownRecord } from '../http/fields.ts';
import { translate } from '../languages/languages.ts';
import { parseAddress } from '../members/address.ts';
import { requireAppHeaders, requireToken } from '../members/session.ts';
import { placeOrder } from '../orders/place.ts';
import { savePayment } from './cards.ts';

const formatDecimal = (cents: number): string => (cents / 100).toFixed(2);

/** The amounts that Apple Pay or Google Pay lists in its payment window. They add up to the total. */
function paymentSheetLines(bag: Bag, call: Call): { label: string; amount: number }[] {
  const { subTotal, productDiscounts, orderDiscounts, wrap, delivery, tax, paidByGiftCard } = calculateQuote(
    bag,
    call.shop,
  );
  const lines = [
    { label: 'Subtotal', amount: subTotal },
    { label: 'Discount', amount: -productDiscounts - orderDiscounts },
    { label: 'Gift Wrap', amount: wrap },
    { label: 'Shipping', amount: delivery },
    { label: 'Estimated Tax', amount: tax },
    { label: 'Gift Card', amount: -paidByGiftCard },
  ];
  return lines
    .filter(({ amount }, i) => amount || !i)
    .map(({ label, amount }) => ({ label: translate(label, bag.language), amount }));
}

function applePaySheet(bag: Bag, call: Call): ApplePaySheet {
  const { address, country } = bag;
  // Apple Pay preselects the first delivery mode without a request, so the total must already include its price.
  if (address) bag.modeCode ??= standardModeCode;
  const standard = calculateQuote({ ...bag, modeCode: standardModeCode }, call.shop).delivery;
  return {
    countryCode: country,
    currencyCode: countries[country].currency,
    supportedNetworks: ['visa', 'masterCard', 'amex', 'discover'],
    merchantCapabilities: ['supports3DS'],
    lineItems: paymentSheetLines(bag, call).map(({ label, amount }) => ({
      label,
      amount: formatDecimal(amount),
      type: 'final',
    })),
    // Apple Pay preselects the first delivery mode, so the bag's own mode comes first.
    shippingMethods: availableDeliveryModes(bag, call.shop, standard)
      .sort((a, b) => Number(b.code === bag.modeCode) - Number(a.code === bag.modeCode))
      .map(({ code, name, description, deliveryCost }) => ({
        identifier: code,
        label: name,
        detail: description,
        amount: deliveryCost.value.toFixed(2),
      })),
    total: { label: 'Vell’s', amount: formatDecimal(calculateQuote(bag, call.shop).toPay), type: 'final' },
  };
}

const openApplePay: Handler = (call) => applePaySheet(requireBag(call), call);

function requireJson(text: unknown): UnknownRecord {
  const value = parseRecord(text);
  if (!value) throw refusal('HttpMessageNotReadableError', 'The form holds no JSON');
  return value;
}

const toText = (value: unknown): string => String(value ?? '');

/** Apple Pay and Google Pay use different field names for an address. This function accepts both. */
function parseWalletAddress(record: UnknownRecord, site: string | undefined): Address {
  const lines = Array.isArray(record.addressLines) ? record.addressLines : [record.address1, record.address2];
  const [firstName = '', ...lastNames] = toText(record.name).split(' ');
  return {
    id: randomUUID(),
    ...parseAddress(
      {
        firstName: toText(record.givenName ?? firstName),
        lastName: toText(record.familyName ?? lastNames.join(' ')),
        line1: toText(lines[0]),
        line2: toText(lines[1]),
        town: toText(record.locality),
        postalCode: toText(record.postalCode),
        region: record.administrativeArea,
        country: { isocode: record.countryCode },
        email: toText(record.emailAddress ?? record.email),
        phone: toText(record.phoneNumber),
      },
      site,
    ),
  };
}

const setApplePayAddress: Handler = (call) => {
  const bag = requireBag(call);
  const place = parseWalletAddress(requireJson(call.body.addressObject), call.params.site);
  // Apple Pay does not send the street before the shopper pays. If the postal code is the same, the bag keeps its
  // complete address.
  if (bag.address?.postalCode !== place.postalCode) setDeliveryAddress(bag, place);
  return applePaySheet(bag, call);
};

const setApplePayDeliveryMode: Handler = (call) => {
  const bag = requireBag(call);
  setDeliveryMode(bag, call.shop, call.body.shippingIdentifier);
  return applePaySheet(bag, call);
};

const validateMerchant: Handler = (call) => {
  requireBag(call);
  requireFields(call.body, ['url', 'domainName']);
  const now = call.shop.clock.now();
  return {
    epochTimestamp: now,
    expiresAt: now + 300_000,
    merchantSessionIdentifier: randomUUID(),
    domainName: call.body.domainName,
    displayName: 'Vell’s',
  };
};

const applePayDetails = { option: 'CREDIT_CARD', method: 'apple', cardType: 'APPLEPAY' } as const;

/**
 * Europe's app sends `isAppOrder`, so this request also places the order. In the Americas, the app places it with a
 * second request (`placeApplePay`).
 */
const authoriseApplePay: Handler = (call): WalletAuthorisation => {
  const paymentObject = requireJson(call.body.paymentObject);
  requireFields(paymentObject, ['token']);
  const pay = (bag: Bag) => {
    bag.payment = { id: randomUUID(), type: 'APPLEPAY' };
    return applePayDetails;
  };
  if (call.query.get('isAppOrder') === 'true') return { orderCode: placeOrder(call, pay).code };
  const bag = requireBag(call);
  if (isRecord(paymentObject.shippingContact))
    setDeliveryAddress(bag, parseWalletAddress(paymentObject.shippingContact, call.params.site));
  pay(bag);
  return { orderCode: bag.orderNumber };
};

const placeApplePay: Handler = (call) =>
  placeOrder(call, ({ payment, orderNumber }) => {
    if (payment?.type !== 'APPLEPAY' || orderNumber !== call.params.order) {
      throw refusal('PaymentAuthorizationError', 'The order has not been paid');
    }
    return applePayDetails;
  });

const openGooglePay: Handler = (call): GooglePaySheet => {
  const bag = requireBag(call);
  const { country } = bag;
  return {
    apiVersion: 2,
    apiVersionMinor: 0,
    allowedPaymentMethods: [
      {
        type: 'CARD',
        parameters: {
          allowedAuthMethods: ['PAN_ONLY', 'CRYPTOGRAM_3DS'],
          allowedCardNetworks: ['VISA', 'MASTERCARD', 'AMEX', 'DISCOVER'],
          billingAddressRequired: true,
          billingAddressParameters: { format: 'FULL', phoneNumberRequired: true },
        },
        tokenizationSpecification: {
          type: 'PAYMENT_GATEWAY',
          parameters: { gateway: 'cybersource', gatewayMerchantId: 'vell_local' },
        },
      },
    ],
    merchantInfo: { merchantId: 'localmerchant', merchantName: 'Vell’s' },
    transactionInfo: {
      countryCode: country,
      currencyCode: countries[country].currency,
      displayItems: paymentSheetLines(bag, call).map(({ label, amount }, i) => ({
        label,
        price: formatDecimal(amount),
        status: 'FINAL',
        type: i ? 'LINE_ITEM' : 'SUBTOTAL',
      })),
      totalPrice: formatDecimal(calculateQuote(bag, call.shop).toPay),
      totalPriceLabel: 'Total',
      totalPriceStatus: 'FINAL',
    },
  };
};

const setGooglePayAddress: Handler = (call) => {
  const bag = requireBag(call);
  setDeliveryAddress(bag, parseWalletAddress(call.body, call.params.site));
  return bag.address;
};

const payWithGooglePay: Handler = (call): Partial<WalletAuthorisation> => {
  const { cardDetails, cardNetwork } = requireRecord(requireRecord(call.body, 'paymentMethodData'), 'info');
  const { shippingAddress } = call.body;
  if (isRecord(shippingAddress) && !shippingAddress.address1) {
    return { errorMessage: 'The shipping contact information is not valid.' };
  }
  const order = placeOrder(call, (bag) => {
    bag.payment = { id: randomUUID(), type: 'GOOGLEPAY' };
    // The order shows the card that the shopper has chosen in Google Pay.
    return {
      option: 'CREDIT_CARD',
      method: 'googlePay',
      cardType: toText(cardNetwork).toUpperCase(),
      cardNumber: toText(cardDetails),
    };
  });
  return { orderCode: order.code, orderData: order };
};

const createVenmoToken: Handler = (call): VenmoClientToken => {
  requireAppHeaders(call);
  return { data: { createClientToken: { clientToken: randomUUID() } } };
};

const payWithVenmo: Handler = (call) => {
  const { member } = requireToken(call);
  const { nonce, venmoUserId, savePaymentDetails } = call.body;
  return placeOrder(call, (bag) => {
    const saved = member?.payments.find(
      (payment) => payment.type === 'venmoPaymentDetailsWsDTO' && payment.venmoUserId === venmoUserId,
    );
    if (!nonce && !saved) throw refusal('PaymentAuthorizationError', 'The payment was not authorised');
    const payment = saved ?? {
      id: randomUUID(),
      type: 'venmoPaymentDetailsWsDTO' as const,
      venmoUserId: '@vell-shopper',
    };
    if (!saved && member && savePaymentDetails === true) savePayment(member, payment);
    bag.payment = payment;
    return { option: 'VENMO', method: 'venmo', userId: payment.venmoUserId };
  });
};

const paymentPath = '/users/:user/carts/:cart/checkout/payment';

export const applePayRoutes = {
  [`POST ${paymentPath}/applepay/requestdata`]: openApplePay,
  [`POST ${paymentPath}/applepay/calculate-tax`]: setApplePayAddress,
  [`POST ${paymentPath}/applepay/calculate-shipping-tax`]: setApplePayDeliveryMode,
  [`POST ${paymentPath}/applepay/validate-merchant`]: validateMerchant,
  [`POST ${paymentPath}/applepay/authorize-payment`]: authoriseApplePay,
  [`POST ${paymentPath}/applepay/place-order/:order`]: placeApplePay,
};
export const googlePayRoutes = {
  [`POST ${paymentPath}/googlepay/requestdata`]: openGooglePay,
  [`POST ${paymentPath}/googlepay/updateaddress`]: setGooglePayAddress,
  [`POST ${paymentPath}/googlepay/authorizepayment`]: payWithGooglePay,
};
export const venmoRoutes = {
  'POST /users/:user/payment/venmo/createClientToken': createVenmoToken,
  [`POST ${paymentPath}/braintree/place-order`]: payWithVenmo,
};
