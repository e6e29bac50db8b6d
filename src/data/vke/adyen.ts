import { getAdyenReturnUrl } from '@/commerce/adyen';
import type { VellsClient } from '@/core/client';
import { User } from '@/core/user';
import { env } from '@/env';
import { device } from '@/platform/device';
import type { ActionResult, PaymentFormData } from '@/platform/payments';
import type { CardPaymentReply, PaymentMethod, PaymentMethodsReply, PaymentPage } from '@/records/europe';
import type { PaymentInfo, PaymentInfoList } from '@/records/payment';
import { cartUrl } from '../cart';
import { combineFactories, getErrors, operation, orderTimeout, path, userHeaders } from '../operation';

/** Payment requests go to a separate gateway. */
const toGatewayUrl = (url: string) => url.replace('/vma/', '/vma/payment/');
const paymentUrl = async (client: VellsClient, step: string) =>
  toGatewayUrl(await cartUrl(client, `/checkout/payment/adyen${step}`));

const getShopOrigin = () => env.app.webPages.mainSite;
const getLanguageQuery = (client: VellsClient) => ({ refreshCart: false, lang: client.getLanguageCode() });
const getAppOrderQuery = (client: VellsClient) => ({ ...getLanguageQuery(client), isAppOrder: true });

/**
 * Banks expect the user agent of a browser. The app is not a browser, so it sends the user agents of the payment
 * provider's card forms.
 */
const userAgents = {
  ios: 'Mozilla/5.0 (iPhone; CPU iPhone OS 11_3 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E217',
  android:
    'Mozilla/5.0 (Linux; Android 5.1.1; Android SDK built for x86 Build/LMY48X) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/39.0.0.0 Mobile Safari/537.36',
};

/** Banks use these values to judge whether the card's owner is paying. */
const getBrowserInfo = (client: VellsClient) =>
  JSON.stringify({
    acceptHeader: 'text/html, application/xhtml+xml, application/xml;q=0.9, */*;q=0.8',
    javaEnabled: false,
    language: client.getLanguageCode(true),
    screenHeight: device.window().height,
    screenWidth: device.window().width,
    timeZoneOffset: new Date().getTimezoneOffset(),
    userAgent: device.os === 'ios' ? userAgents.ios : userAgents.android,
    colorDepth: 24,
  });

const getChannel = () => (device.os === 'ios' ? 'IOS' : 'ANDROID');

const fetchAdyenPaymentDetailsFactory = operation<[], PaymentInfoList>({
  method: 'get',
  url: (client) => toGatewayUrl(client.getHybrisUrl() + path`/users/${User.getEmail() ?? ''}/paymentdetails/adyen`),
  // The service expects the misspelt name `lange`.
  query: (client) => ({ saved: true, lange: client.getLanguageCode() }),
  headers: userHeaders,
  lists: ['payments'],
});

const removeAdyenPaymentDetailFactory = operation<[payment: { paymentDetailsId: string }], unknown>({
  method: 'delete',
  expects: 'anything',
  url: (client, { paymentDetailsId }) =>
    toGatewayUrl(
      client.getHybrisUrl() + path`/users/${client.getUserRequestPath()}/paymentdetails/adyen/${paymentDetailsId}`,
    ),
  headers: userHeaders,
  recoverLostAnswer: async (client, { paymentDetailsId }) =>
    (await fetchAdyenPaymentDetailsFactory(client)()).payments.every(({ id }) => id !== paymentDetailsId),
  allowedStatuses: [200],
});

/** Shoppers pay with Klarna and Sofort on separate pages, not in the provider's forms. */
const typesWithoutForm = ['klarna', 'directEbanking'];

/** Returns one list of methods for the provider's forms, and one list of the types that the back end offers. */
export function readPaymentMethods({ paymentMethods, groups = [], idealpayissuerList }: PaymentMethodsReply) {
  const cards = groups.find(({ name }) => name === 'Credit Card')?.types ?? [];
  const methods = paymentMethods?.map(
    (method): PaymentMethod =>
      method.type === 'adyen_cc'
        ? { ...method, type: 'scheme', brands: cards.filter((type) => !type.includes('_')) }
        : method,
  );
  const forms = methods?.filter(({ type }) => !typesWithoutForm.includes(type));
  return {
    paymentMethods: idealpayissuerList ? [idealpayissuerList, ...(forms ?? [])] : forms,
    paymentTypes: [
      ...(methods ?? []).map(({ type }) => type).reverse(),
      ...(methods ?? []).flatMap(({ brands }) => brands ?? []),
    ],
    group: groups,
  };
}
export type AvailablePayments = ReturnType<typeof readPaymentMethods>;

const fetchAdyenPaymentMethodsFactory = operation<[], PaymentMethodsReply, AvailablePayments>({
  method: 'get',
  url: (client) => paymentUrl(client, '/initiate-checkout'),
  query: (client) => ({ ...getLanguageQuery(client), domain: getShopOrigin() }),
  headers: userHeaders,
  hasKeys: ['paymentMethods'],
  read: readPaymentMethods,
});

/** The output of the provider's form, and the billing address. */
export type AdyenCardInfo = Omit<PaymentFormData, 'storePaymentMethod'> & {
  storePaymentMethod?: boolean;
  billToFirstName?: string;
  billToLastName?: string;
  billToStreet1?: string;
  billToStreet2?: string;
  billToCity?: string;
  billToPostalCode?: string;
  billToCountry?: string;
  billToEmail?: string;
  useDeliveryAddress?: boolean;
  /** The encrypted security code of a saved card. */
  expressCvv?: string;
};

const toSavedCardBody = ({ adyenSelectedReference: reference }: PaymentInfo, { expressCvv }: AdyenCardInfo) => ({
  paymentMethod: `adyen_oneclick_${reference}`,
  selectedReference: reference,
  encryptedSecurityCode: expressCvv,
  termsAccepted: true,
});

const toNewCardBody = (client: VellsClient, card: AdyenCardInfo) => ({
  paymentMethod: card.type === 'scheme' || card.type === 'bcmc' ? 'adyen_cc' : card.type,
  cardHolder: `${card.billToFirstName ?? ''} ${card.billToLastName ?? ''}`.trim(),
  termsAccepted: true,
  rememberTheseDetails: card.storePaymentMethod,
  ...card,
  returnUrl: getAdyenReturnUrl(),
  origin: `${getShopOrigin()}/`,
  browserInfo: getBrowserInfo(client),
  channel: getChannel(),
  sdkVersion: '2.2.6',
});

const paymentRequest = {
  method: 'post' as const,
  timeout: orderTimeout,
  query: getAppOrderQuery,
  headers: userHeaders,
  allowedStatuses: [200],
  hasErrors: getErrors,
  hasKeys: ['status' as const],
};

const adyenPlaceOrderFactory = operation<[card: AdyenCardInfo, saved?: PaymentInfo], CardPaymentReply>({
  ...paymentRequest,
  url: (client) => paymentUrl(client, '/place-order'),
  body: (client, card, saved) => (saved ? toSavedCardBody(saved, card) : toNewCardBody(client, card)),
});

/** The values that the bank's page returns when the shopper has finished there. */
export type BankPageReply = { MD: string; PaRes: string; paymentData: string };

const fetchAdyenPaymentDetails3DSFactory = operation<[reply: BankPageReply], CardPaymentReply>({
  ...paymentRequest,
  url: (client) => paymentUrl(client, '/payment-details/authorise-3d-adyen-response'),
  body: (_client, { MD, PaRes, paymentData }) => ({ md: MD, paRes: PaRes, paymentData }),
});

/** The result of the bank's security check: data about the phone, or the shopper's answer to a challenge. */
export type SecurityCheckAnswer = { fingerPrintResult?: string; challengeResult?: string; paymentData?: string };

const fetchAdyenPaymentDetails3DS2Factory = operation<[answer: SecurityCheckAnswer], CardPaymentReply>({
  ...paymentRequest,
  url: (client) => paymentUrl(client, '/payment-details/3ds2-adyen-response'),
  body: (_client, answer) => answer,
});

type HostedPagePayment = AdyenCardInfo & { paymentMethod: string; issuerId?: string };

/** Fetches the address of the page on which the shopper will pay. This does not place the order yet. */
const adyenHostedPaymentPagePlaceOrderFactory = operation<[payment: HostedPagePayment], PaymentPage>({
  method: 'post',
  url: (client) => paymentUrl(client, '/hpp-place-order'),
  query: getLanguageQuery,
  headers: userHeaders,
  body: (client, page) => ({
    ...page,
    termsAccepted: 'true',
    channel: getChannel(),
    returnUrl: getAdyenReturnUrl(),
    issuerId: page.issuer ?? page.issuerId,
    browserInfo: getBrowserInfo(client),
  }),
  // A reply without `location` opens no page, so it is an error. The shop sends it for an invalid bag, for example.
  hasKeys: ['status', 'location'],
});

type HostedPageResult = Pick<ActionResult, 'redirectResult' | 'payload'> & {
  paymentMethod: string;
  paymentData?: string;
};

const adyenHostedPaymentPagePaymentDetailsFactory = operation<[result: HostedPageResult], Partial<CardPaymentReply>>({
  method: 'post',
  timeout: orderTimeout,
  url: (client) => paymentUrl(client, '/hpp-payment-details'),
  query: getAppOrderQuery,
  headers: userHeaders,
  body: (_client, result) => result,
  hasErrors: (reply) => (reply.orderCode ? [] : getErrors(reply)),
});

export const adyenDataSourceFactory = combineFactories({
  fetchAdyenPaymentDetails: fetchAdyenPaymentDetailsFactory,
  removeAdyenPaymentDetail: removeAdyenPaymentDetailFactory,
  fetchAdyenPaymentMethods: fetchAdyenPaymentMethodsFactory,
  adyenPlaceOrder: adyenPlaceOrderFactory,
  fetchAdyenPaymentDetails3DS: fetchAdyenPaymentDetails3DSFactory,
  fetchAdyenPaymentDetails3DS2: fetchAdyenPaymentDetails3DS2Factory,
  adyenHostedPaymentPagePlaceOrder: adyenHostedPaymentPagePlaceOrderFactory,
  adyenHostedPaymentPagePaymentDetails: adyenHostedPaymentPagePaymentDetailsFactory,
});
