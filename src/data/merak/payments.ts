import { getAdyenReturnUrl } from '@/commerce/adyen';
import { getCurrencyCodeForLoyaltyZone } from '@/commerce/currency';
import { formatCartTotal } from '@/commerce/totals';
import type { VellsClient } from '@/core/client';
import { env } from '@/env';
import { device } from '@/platform/device';
import type { EncryptedCard } from '@/platform/payments';
import type { PaymentReply } from '@/records/india';
import { getErrors, operation, orderTimeout, path } from '../operation';
import { amaHeaders, getShopperId } from './customer';

const getSiteUrl = (client: VellsClient) => client.apiConfig.amaApiPaymentBaseUrl + path`/${client.getBaseSiteID()}`;

/** Fetches the client key for the payment provider's card form. */
export const fetchAdyenAPIKeyApiFactory = operation<[], { api_key: string }>({
  method: 'get',
  url: async (client) => `${getSiteUrl(client)}${path`/users/${await getShopperId(client)}`}/adyen/token`,
  headers: amaHeaders,
  hasKeys: ['api_key'],
});

/**
 * True if the payment's page leads back to the app through the app's URL scheme. That is so only for these payment
 * methods, and only on Android.
 */
export const usesUrlScheme = (paymentType = '') =>
  device.os === 'android' && ['payu_IN_upi', 'onlinebanking_IN', 'wallet_IN'].includes(paymentType);

export function merakReturnUrl(paymentType?: string) {
  if (usesUrlScheme(paymentType)) return `${env.app.urlScheme}://`;
  return paymentType === 'scheme' ? env.app.webPages.indiaSite : getAdyenReturnUrl();
}

export type MerakCard = EncryptedCard & { cardHolder?: string };

export type MerakPayment = {
  /** The payment provider's name for the payment method: "scheme", "payu_IN_upi" ... */
  paymentType: string;
  card?: MerakCard;
  orderAmount: number;
  orderNumber: string;
  shopperEmail?: string;
  shopperName: { firstName?: string; lastName?: string };
  shopperPhone?: string;
  billingAddress: Record<'houseNumberOrName' | 'city' | 'country' | 'postalCode' | 'street', string>;
};

const getPaymentsUrl = (client: VellsClient) => `${getSiteUrl(client)}/users/cart/checkout/adyen/payments`;

export const adyenPlaceOrderApiFactory = operation<[payment: MerakPayment], PaymentReply>({
  method: 'post',
  timeout: orderTimeout,
  url: getPaymentsUrl,
  headers: amaHeaders,
  body: async (client, { paymentType, card, orderAmount, orderNumber, billingAddress, ...shopper }) => ({
    paymentMethod: {
      type: paymentType,
      encryptedCardNumber: card?.encryptedCardNumber,
      encryptedExpiryMonth: card?.encryptedExpiryMonth,
      encryptedExpiryYear: card?.encryptedExpiryYear,
      encryptedSecurityCode: card?.encryptedSecurityCode,
      holderName: card?.cardHolder,
    },
    amount: {
      currency: getCurrencyCodeForLoyaltyZone(client.getAppCountry()),
      value: formatCartTotal(orderAmount),
    },
    merchantAccount: client.apiConfig.adyenMerchantAccount,
    additionalData: { executeThreeD: true },
    reference: orderNumber,
    returnUrl: merakReturnUrl(paymentType),
    countryCode: client.getAppCountry(),
    shopperLocale: client.getLanguageCode(),
    shopperEmail: shopper.shopperEmail,
    shopperName: shopper.shopperName,
    telephoneNumber: shopper.shopperPhone,
    shopperReference: await getShopperId(client),
    billingAddress,
  }),
  allowedStatuses: [200],
  hasKeys: ['resultCode'],
  hasErrors: getErrors,
});

/** Fetches the result of a payment for which the shopper had to leave the app. This request can be repeated safely. */
export const adyenOrderStatusApiFactory = operation<[redirectResult: string], PaymentReply>({
  method: 'post',
  timeout: orderTimeout,
  url: (client) => `${getPaymentsUrl(client)}/details`,
  headers: amaHeaders,
  body: (_client, redirectResult) => ({ details: { redirectResult } }),
  allowedStatuses: [200],
  hasKeys: ['resultCode'],
});
