import {
  type GooglePayPaymentAddress,
  googlePayAddressOf,
  googlePayPaymentObject,
  normalizeGooglePayAddress,
} from '@/commerce/walletAddresses';
import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { onlyOnce } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { uuid1 } from '@/platform/crypto';
import { type PaymentAddress, type PaymentDetails, PaymentRequest, type PaymentResponse } from '@/platform/payments';
import type { GooglePaySheet } from '@/records/payment';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { addAndSetShippingAddressActionCreator } from './delivery';
import { reserveItemsChainActionCreator } from './reservation';
import {
  closeSheet,
  isClosedSheet,
  isVerified,
  needsVerification,
  readBagAnew,
  readWalletOrder,
  type WalletOrder,
  type WalletPurchase,
} from './wallet';

type Response = PaymentResponse<'android-pay'>;

const request = cartActionCreators.placeGooglePayOrder;

function buildGooglePayRequest({ transactionInfo }: GooglePaySheet, currency: string): PaymentDetails {
  const money = (value?: string) => ({ currency, value: value || 'never' });
  const items = transactionInfo?.displayItems ?? [];
  return {
    id: uuid1(),
    invalidShipping: false,
    displayItems: items.map(({ label, price }) => ({ label: label || 'never', amount: money(price) })),
    shippingOptions: items.map(({ label, price, status, type }) => ({
      id: type || 'never',
      label: label || 'never',
      detail: status || 'never',
      amount: money(price),
    })),
    total: { label: tr.string(trKeys.Checkout.VENDOR), amount: money(transactionInfo?.totalPrice || '0') },
  };
}

export function openGooglePaySheet(
  data: GooglePaySheet,
  currencyCode: string,
  options: { allowedCountryForShipping?: string[] } = {},
) {
  const [method] = data.allowedPaymentMethods;
  const { gateway = '', gatewayMerchantId = '' } = method?.tokenizationSpecification.parameters ?? {};
  const methodData = {
    supportedNetworks: method?.parameters.allowedCardNetworks ?? [],
    currencyCode,
    environment: env.app.googlePayEnvironment ?? '',
    paymentMethodTokenizationParameters: {
      tokenizationType: 'GATEWAY_TOKEN',
      parameters: { gateway, gatewayMerchantId },
    },
  };
  return new PaymentRequest(
    [{ supportedMethods: ['android-pay'], data: methodData }],
    buildGooglePayRequest(data, currencyCode || 'USD'),
    {
      requestPayerPhone: true,
      requestPayerEmail: true,
      requestBilling: true,
      requestShipping: true,
      ...options,
    },
  );
}

function shippingAddressOf(address: Partial<PaymentAddress>): GooglePayPaymentAddress {
  const carried = googlePayAddressOf(address);
  return { ...carried, phoneNumber: carried.phoneNumber.replaceAll('-', '') };
}

/** The shops of each edition want the card's network and the address in their own way. */
export async function googlePaymentOf(
  data: GooglePaySheet,
  { details, payerEmail, billingAddress }: Response,
  { cardNetwork, shippingAddress }: { cardNetwork: string; shippingAddress: GooglePayPaymentAddress },
) {
  const { paymentDescription: description } = details;
  const { serializedPaymentToken: token } = await details.getPaymentToken();
  const paymentMethodData = {
    description,
    tokenizationData: { type: 'PAYMENT_GATEWAY', token },
    type: 'CARD',
    info: { cardNetwork, cardDetails: description.slice(-4) },
  };
  const paymentObject = {
    apiVersionMinor: 0,
    apiVersion: 2,
    paymentMethodData,
    shippingOptionData: { id: 'shipping-001' },
    shippingAddress,
    email: payerEmail ?? '',
  };
  return googlePayPaymentObject(data, paymentObject, billingAddress);
}

/** Gives whether the address is known to exist. */
async function setAddress(dispatch: Dispatch, order: WalletOrder, { payerEmail, shippingAddress }: Response) {
  const mustExist = needsVerification(order);
  if (!mustExist && order.pickupOnly) return false;
  const sent: Partial<PaymentAddress> = shippingAddress ?? {};
  const address = normalizeGooglePayAddress(shippingAddressOf(sent), sent, payerEmail, order.countryCode === 'US');
  if (mustExist && !(await isVerified(dispatch, address)))
    throw createAndLogVellsError({ devNote: 'AVS Verification failed', errorType: 'UnverifiedAddress' });
  const kept = { visibleInAddressBook: false, defaultAddress: false, avsVerified: mustExist };
  const { city: locality, country: countryCode, region: administrativeArea } = sent;
  const known = { ...sent, locality, countryCode, administrativeArea, ...kept };
  await vellsDataSource.cart.googlePayAddShippingAddress(known);
  await addAndSetShippingAddressActionCreator(dispatch, { ...address, ...kept });
  return mustExist;
}

async function pay(dispatch: Dispatch, order: WalletOrder, data: GooglePaySheet, response: Response) {
  const { allocatedOrderNumber, cartEntries: entries } = order;
  const [network = ''] = response.details.paymentDescription.split(' ');
  const paymentObject = await googlePaymentOf(data, response, {
    cardNetwork: network.toUpperCase(),
    shippingAddress: shippingAddressOf(response.shippingAddress ?? {}),
  });
  const avsVerified = await setAddress(dispatch, order, response);
  const wanted = { allocatedOrderNumber, entries, avsVerified, isESW: false };
  const reservationDetails = await reserveItemsChainActionCreator(dispatch, wanted);
  const payment = { paymentObject, avsVerified };
  const { orderCode, orderData } = await vellsDataSource.cart.googlePayAuthorizePayment(payment);
  if (!orderCode) throw createAndLogVellsError({ devNote: 'Missing orderCode' });
  return { code: orderCode, allocatedOrderNumber, ...orderData, reservationDetails };
}

async function order(dispatch: Dispatch, wanted: WalletOrder): Promise<WalletPurchase> {
  const data = await vellsDataSource.cart.googlePayRequestData();
  const sheet = openGooglePaySheet(data, wanted.currencyCode, { allowedCountryForShipping: ['US', 'GB'] });
  const response = await sheet.show();
  return closeSheet(response, pay(dispatch, wanted, data, response));
}

/** False when the shopper closes the sheet. */
export const placeGooglePayOrderChainActionCreator = onlyOnce(async (dispatch: Dispatch) => {
  const wanted = readWalletOrder();
  request.start(dispatch);
  try {
    const placed = await order(dispatch, wanted);
    cartActionCreators.init(dispatch);
    return placed;
  } catch (error) {
    await readBagAnew(dispatch);
    if (isClosedSheet(error)) {
      request.init(dispatch);
      return false;
    }
    const isUnverified = (error as VellsException).errorType === 'UnverifiedAddress';
    const errorType = isUnverified ? 'UnverifiedAddress' : 'GooglePayUnavailable';
    request.fail(dispatch, createAndLogVellsError({ devNote: 'Google Pay general error', errorType }));
    throw error;
  }
});
