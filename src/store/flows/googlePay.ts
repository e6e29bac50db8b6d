import union from 'lodash/union';
import {
  googlePayPaymentObject,
  normalizeGooglePayAddress,
  toGooglePayPaymentAddress,
} from '@/commerce/walletAddresses';
import { vellsDataSource } from '@/data';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { uuid1 } from '@/platform/crypto';
import { type PaymentAddress, type PaymentDetails, PaymentRequest, type PaymentResponse } from '@/platform/payments';
import type { GooglePaySheet } from '@/records/payment';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { isCountryWithStates, type WalletOrder, type WalletPurchase } from './wallet';
import { walletEdition } from './walletEditions';
import { setAddressAndReserve, walletFlow } from './walletFlow';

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

function createSheet(data: GooglePaySheet, { countryCode, currencyCode }: WalletOrder) {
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
  const { countries } = walletEdition().google;
  return new PaymentRequest(
    [{ supportedMethods: ['android-pay'], data: methodData }],
    buildGooglePayRequest(data, currencyCode || 'USD'),
    {
      requestPayerPhone: true,
      requestPayerEmail: true,
      requestBilling: true,
      requestShipping: true,
      // `countries` may lack the shop's own country, which must be allowed, too.
      ...(countries && { allowedCountryForShipping: union(countries, [countryCode || 'US']) }),
    },
  );
}

type Authorisation = { data: GooglePaySheet; response: PaymentResponse<'android-pay'>; total?: string };

async function pay(
  dispatch: Dispatch,
  order: WalletOrder,
  { data, response }: Authorisation,
  requireTotal: () => Promise<void>,
): Promise<WalletPurchase> {
  const { google } = walletEdition();
  const { details, payerEmail = '', billingAddress, shippingAddress } = response;
  const { paymentDescription: description } = details;
  const { serializedPaymentToken: token } = await details.getPaymentToken();
  const sheetAddress: Partial<PaymentAddress> = shippingAddress ?? {};
  const paymentAddress = google.toPaymentAddress(toGooglePayPaymentAddress(sheetAddress));
  const paymentMethodData = {
    description,
    tokenizationData: { type: 'PAYMENT_GATEWAY', token },
    type: 'CARD',
    info: { cardNetwork: google.getCardNetwork(description), cardDetails: description.slice(-4) },
  };
  const payment = {
    apiVersionMinor: 0,
    apiVersion: 2,
    paymentMethodData,
    shippingOptionData: { id: 'shipping-001' },
    shippingAddress: paymentAddress,
    email: payerEmail,
  };
  const { avsVerified, reservationDetails } = await setAddressAndReserve(dispatch, order, {
    address: normalizeGooglePayAddress(paymentAddress, sheetAddress, payerEmail, isCountryWithStates(order)),
    sendWalletAddress: (addressFlags) =>
      vellsDataSource.cart.googlePayAddShippingAddress({ ...google.toShopAddress(sheetAddress), ...addressFlags }),
  });
  await requireTotal();
  const paymentObject = googlePayPaymentObject(data, payment, billingAddress);
  const placed = await google.pay({ paymentObject, avsVerified });
  return { allocatedOrderNumber: order.allocatedOrderNumber, ...placed, reservationDetails };
}

const totalOf = ({ transactionInfo }: GooglePaySheet) => transactionInfo?.totalPrice;

export const placeGooglePayOrderChainActionCreator = walletFlow({
  request: cartActionCreators.placeGooglePayOrder,
  fallbackErrorType: 'GooglePayUnavailable',
  readSheet: () => vellsDataSource.cart.googlePayRequestData(),
  totalOf,
  show: async (order, data): Promise<Authorisation> => ({
    data,
    response: await createSheet(data, order).show(),
    total: totalOf(data),
  }),
  pay,
});
