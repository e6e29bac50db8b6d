import { adyenReturnUrl } from '@/commerce/adyen';
import { getCurrencyCodeForLoyaltyZone } from '@/commerce/currency';
import { formatCartTotal } from '@/commerce/totals';
import type { VellsClient } from '@/core/client';
import { env } from '@/env';
import { device } from '@/platform/device';
import type { EncryptedCard } from '@/platform/payments';
import type { PaymentReply } from '@/records/india';
import { getErrors, operation, orderPatience, path } from '../operation';
import { amaHeaders, customerOf } from './customer';

const site = (client: VellsClient) => client.apiConfig.amaApiPaymentBaseUrl + path`/${client.getBaseSiteID()}`;

/** Opens the provider's own card form. */
export const fetchAdyenAPIKeyApiFactory = operation<[], { api_key: string }>({
  method: 'get',
  url: async (client) => `${site(client)}${path`/users/${await customerOf(client)}`}/adyen/token`,
  headers: amaHeaders,
  hasKeys: ['api_key'],
});

/** On Android these lead back to the app by themselves; elsewhere, and with every other way, the provider's SDK does. */
export const leadsBackByItself = (paymentType = '') =>
  device.os === 'android' && ['payu_IN_upi', 'onlinebanking_IN', 'wallet_IN'].includes(paymentType);

/** Where a shopper comes back to from the bank. */
export function merakReturnUrl(paymentType?: string) {
  if (leadsBackByItself(paymentType)) return `${env.app.urlScheme}://`;
  return paymentType === 'scheme' ? env.app.webPages.indiaSite : adyenReturnUrl();
}

export type MerakCard = EncryptedCard & { cardHolder?: string };

export type MerakPayment = {
  /** As the payment provider calls the way to pay: "scheme", "payu_IN_upi" ... */
  paymentType: string;
  card?: MerakCard;
  orderAmount: number;
  orderNumber: string;
  shopperEmail?: string;
  shopperName: { firstName?: string; lastName?: string };
  shopperPhone?: string;
  billingAddress: Record<'houseNumberOrName' | 'city' | 'country' | 'postalCode' | 'street', string>;
};

const payments = (client: VellsClient) => `${site(client)}/users/cart/checkout/adyen/payments`;

export const adyenPlaceOrderApiFactory = operation<[payment: MerakPayment], PaymentReply>({
  method: 'post',
  timeout: orderPatience,
  url: payments,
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
    shopperReference: await customerOf(client),
    billingAddress,
  }),
  allowedStatuses: [200],
  hasKeys: ['resultCode'],
  hasErrors: getErrors,
});

/** What became of a payment for which the shopper had to leave the app. Asking again changes nothing. */
export const adyenOrderStatusApiFactory = operation<[redirectResult: string], PaymentReply>({
  method: 'post',
  timeout: orderPatience,
  url: (client) => `${payments(client)}/details`,
  headers: amaHeaders,
  body: (_client, redirectResult) => ({ details: { redirectResult } }),
  allowedStatuses: [200],
  hasKeys: ['resultCode'],
});
