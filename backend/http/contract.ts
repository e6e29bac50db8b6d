import { type Call, Reply, refusal } from './call.ts';
import { isRecord, type UnknownRecord } from './fields.ts';
import { type AgreedFields, addressFields, type Fields, serviceContract } from './services.ts';

// The fields that the app and the back end have agreed on for bag, payment and order. A request with any other field is
// refused. All other fields are removed from replies.

type FieldShape = { [name: string]: FieldShape | true };

function parseShape(tokens: string[]): FieldShape {
  const shape: FieldShape = {};
  let last = '';
  for (let token = tokens.shift(); token && token !== '}'; token = tokens.shift()) {
    if (token === '{') shape[last] = parseShape(tokens);
    else {
      shape[token] = true;
      last = token;
    }
  }
  return shape;
}

function pickFields(value: unknown, shape: FieldShape | true): unknown {
  if (shape === true || !isRecord(value)) return value;
  if (Array.isArray(value)) return value.map((item) => pickFields(item, shape));
  const knownFields = Object.entries(value).filter(([name]) => shape[name]);
  return Object.fromEntries(
    knownFields.map(([name, fieldValue]) => [name, pickFields(fieldValue, shape[name] ?? true)]),
  );
}

function findUnknownFields(value: unknown, shape: FieldShape | true): string[] {
  if (shape === true || !isRecord(value)) return [];
  if (Array.isArray(value)) return value.flatMap((item) => findUnknownFields(item, shape));
  return Object.entries(value).flatMap(([name, fieldValue]) =>
    shape[name] ? findUnknownFields(fieldValue, shape[name]) : [name],
  );
}

const moneyFields = (names: string) => names.replace(/\w+/g, '$&{value currencyIso formattedValue}');
const entryFields =
  'entryNumber lineNumber quantity fulfilled freeGift extraInfo egiftCardExtraInfo deliveryPointOfService ' +
  `deliveryMode{code estimatedDeliveryDate} ${moneyFields('totalPrice productDiscount')} orderDiscountShare ` +
  'product{code baseProduct sku name altText colorName department price images swatches baseOptions pdpGroupId ' +
  'maxOrderQuantity preOrder preOrderShipDate backOrder stock promotionalBadge channels swatchAvailabilities ' +
  'potentialPromotions}';
const purchaseFields =
  `code allocatedOrderNumber entries{${entryFields}} ` +
  `${moneyFields('totalPriceWithTax subTotal deliveryCost totalTax totalDiscounts')} appliedVouchers ` +
  `deliveryAddress{${addressFields}} paymentInfo additionalPaymentInfos pickupInfo`;
const orderFields = `${purchaseFields} ${moneyFields('totalPrice')} totalItems deliveryMode{code name} paymentMethod`;
const cartFields =
  `${purchaseFields} guid _type hasGiftCardEntries hasGiftWrapEntry deliveryOrderGroups ` +
  `${moneyFields('totalPriceWithTaxMinusGiftCard')} appliedOrderPromotions appliedProductPromotions ` +
  'potentialOrderPromotions potentialProductPromotions';
const applePayFields =
  'lineItems{label amount} currencyCode shippingMethods{identifier label detail amount} total{amount}';
const cardPaymentFields = 'status orderCode issueUrl paymentData fingerPrintToken challengeToken errorCode';
const orderParameters = 'refreshCart isAppOrder lang';
/** The fields of the European payment provider's form, and the billing address. */
const paymentFormFields =
  'type encryptedCardNumber encryptedExpiryYear encryptedExpiryMonth encryptedSecurityCode threeDS2SdkVersion ' +
  'storePaymentMethod issuer billToFirstName billToLastName billToStreet1 billToStreet2 billToCity billToPostalCode ' +
  'billToCountry billToEmail useDeliveryAddress';
const reservationReply = (line: Fields, more = '') =>
  `oms_response{customerOrder{messages ${more} orderLines{orderLine{itemId orderLineNumber orderLineStatus ` +
  `totalAllocatedQuantity ${line}}}}}`;
const reservationQuery =
  'isSfsEligible hfrQuantityLimit omsShipCode reservationDeliveryDaysConfig omsStoreCode dcGroupQuantityConfig ' +
  'responseType isESW';
const shippingFields =
  'shippingInfo{shipVia} allocationDetails{committedDeliveryDate allocationType facilityType originFacilityAliasID}';

const paymentContract: Record<string, AgreedFields> = {
  'cybersource/flex/place-order': {
    query: orderParameters,
    body:
      'subscriptionId accountHolderName cardNumber cardType{code} expiryMonth expiryYear defaultPayment saved ' +
      `billingAddress{${addressFields}}`,
    answer: orderFields,
  },
  'cybersource/token/authorization': { query: `${orderParameters} cvNumber`, body: '', answer: orderFields },
  'applepay/requestdata': { query: 'refreshCart isAppOrder', body: '', answer: `${applePayFields} supportedNetworks` },
  'applepay/calculate-tax': { query: 'refreshCart', body: 'addressObject', answer: applePayFields },
  'applepay/calculate-shipping-tax': { query: 'refreshCart', body: 'shippingIdentifier', answer: applePayFields },
  'applepay/validate-merchant': { query: 'refreshCart', body: 'url domainName' },
  'applepay/authorize-payment': {
    query: 'refreshCart makeReservation avsVerified shippingAddressAvsVerified isAppOrder',
    body: 'paymentObject',
    answer: 'orderCode errorMessage',
  },
  'applepay/place-order/[^/]+': { query: `${orderParameters} avsVerified`, body: '', answer: '' },
  'googlepay/requestdata': {
    query: 'refreshCart isAppOrder',
    body: '',
    answer:
      'allowedPaymentMethods{parameters{allowedCardNetworks billingAddressRequired} ' +
      'tokenizationSpecification{parameters{gateway gatewayMerchantId}}} ' +
      'transactionInfo{displayItems{label price status type} totalPrice}',
  },
  'googlepay/updateaddress': {
    query: 'refreshCart',
    body:
      'recipient addressLine city dependentLocality region postalCode country sortingCode phone organization ' +
      'languageCode locality countryCode administrativeArea visibleInAddressBook defaultAddress avsVerified',
    answer: '',
  },
  'googlepay/authorizepayment': {
    query: 'refreshCart makeReservation avsVerified isAppOrder',
    body:
      'apiVersion apiVersionMinor paymentMethodData{description tokenizationData{type token} type ' +
      'info{cardNetwork cardDetails billingAddress}} shippingOptionData shippingAddress{phoneNumber address1 address2 ' +
      'address3 sortingCode countryCode postalCode name locality administrativeArea} email',
    answer: `orderCode errorMessage orderData{${orderFields}}`,
  },
  'cybersource/paypal/start-flow(/express)?': { query: 'refreshCart returnUrl cancelUrl', body: '' },
  'cybersource/paypal/handle-response': { query: 'refreshCart token PayerID', answer: 'paypalUserId' },
  'cybersource/paypal/cancel': { query: 'refreshCart', answer: '' },
  'cybersource/paypal/place-order': { query: `${orderParameters} token`, body: '', answer: `guid ${orderFields}` },
  'braintree/place-order': {
    query: 'isAppOrder lang',
    body: 'deviceData venmoUserId nonce savePaymentDetails',
    answer: orderFields,
  },
  'afterpay/create-order': { query: 'refreshCart isAppOrder', answer: 'token' },
  'afterpay/capture-payment': { query: 'refreshCart isAppOrder token', answer: 'merchantReference' },
  'giftcard/apply': { query: 'refreshCart fields', body: 'giftCardNumber pin', answer: '' },
  'giftcard/remove': { query: 'refreshCart fields', body: '', answer: '' },
  'giftcard/place-order': { query: 'refreshCart fields', body: '', answer: orderFields },
  'adyen/initiate-checkout': {
    query: 'domain refreshCart lang',
    answer: 'paymentMethods groups{name types} idealpayissuerList',
  },
  'adyen/place-order': {
    query: orderParameters,
    body:
      `${paymentFormFields} paymentMethod selectedReference termsAccepted cardHolder rememberTheseDetails expressCvv ` +
      'pendingRequest returnUrl origin browserInfo channel sdkVersion',
    answer: cardPaymentFields,
  },
  'adyen/payment-details/authorise-3d-adyen-response': {
    query: orderParameters,
    body: 'md paRes paymentData',
    answer: cardPaymentFields,
  },
  'adyen/payment-details/3ds2-adyen-response': {
    query: orderParameters,
    body: 'fingerPrintResult challengeResult paymentData',
    answer: cardPaymentFields,
  },
  'adyen/hpp-place-order': {
    query: 'refreshCart lang',
    body: `${paymentFormFields} paymentMethod termsAccepted issuerId returnUrl browserInfo channel`,
    answer: 'status paymentMethod location paymentData errorCode',
  },
  'adyen/hpp-payment-details': {
    query: orderParameters,
    body: 'paymentMethod redirectResult paymentData payload',
    answer: 'orderCode errorCode status',
  },
};

const indianContract: Record<string, AgreedFields> = {
  'GET .*/payment_methods': { query: '', answer: 'applicable_payment_methods{id name c_paymentType}' },
  'POST .*/payment_instruments': { query: '', body: 'payment_method_id amount', answer: '' },
  'POST /omni-ecom-cart-exp-api/v1/[^/]+/users/[^/]+/orders': {
    query: '',
    body: 'basket_id omniOrderType orderChannelType cartId',
    answer: `allocatedOrderNumber ${moneyFields('totalPriceWithTax')} amaPaymentInfo{payment_instrument_id}`,
  },
  'POST /omni-ecom-cart-exp-api/.*/placeOrder': {
    query: '',
    body:
      'paymentInstrument{amount payment_method_id} paymentsCustomAttributes{c_PaymentMode c_Processed ' +
      'c_Adyen_eventCode c_Adyen_paymentMethod c_Adyen_pspReference c_Adyen_value c_orderChannelType ' +
      'c_PayMethodCOD_CPP} paymentStatus paymentGateway orderId payment_instrument_id',
    answer: '',
  },
  'POST .*/epoch/cancelReserve': {
    query: '',
    answer: reservationReply(
      'orderedQuantity availableQty allocationDetails{reservationID committedShipDate shipNode expirationDate}',
    ),
  },
  'PATCH .*/update_reservation': {
    query: '',
    body: 'product_items{item_id product_id c_reservationId c_shipDate c_shipNode c_lineItemId}',
    answer: '',
  },
  'POST .*/checkout/adyen/payments': {
    query: '',
    body:
      'paymentMethod{type encryptedCardNumber encryptedExpiryMonth encryptedExpiryYear encryptedSecurityCode ' +
      'holderName} amount{currency value} merchantAccount additionalData{executeThreeD} reference returnUrl ' +
      'countryCode shopperLocale shopperEmail shopperName{firstName lastName} telephoneNumber shopperReference ' +
      'billingAddress{houseNumberOrName city country postalCode street}',
    answer: 'resultCode action refusalReason pspReference',
  },
  'POST .*/checkout/adyen/payments/details': {
    query: '',
    body: 'details{redirectResult}',
    answer: 'resultCode refusalReason pspReference additionalData amount{currency value} merchantReference',
  },
  'GET /omni-ecom.*/deliverymodes': { answer: `deliveryModes{code name omsShipCode ${moneyFields('deliveryCost')}}` },
};

const cartsPath = '/users/[^/]+/carts(/[^/]+)?';
const cartAndOrderContract: Record<string, AgreedFields> = {
  'POST .*/carts/[^/]+/paymentdetails': { query: 'refreshCart', body: 'paymentInfo' },
  'PUT .*/carts/[^/]+/paymentdetails': { query: 'refreshCart paymentDetailsId', body: '', answer: '' },
  'POST .*/giftcard/check-balance': {
    query: 'refreshCart',
    body: 'giftCardNumber pin',
    answer: 'giftCardBalance',
  },
  'GET .*/users/[^/]+/orders/[^/]+': { query: 'fields lang', answer: orderFields },
  'PATCH .*/orders/[^/]+/cancel': { query: '', body: 'cancelReason cancelReasonOther', answer: 'canceled errorCode' },
  'POST .*/getAvailabilityList': {
    query: '',
    answer: 'availability{availabilityDetails{availabilityDetail{itemName atcQuantity dcGroupQuantity}}}',
  },
  'POST /vma/.*vell(US|CA|MX)Site/oms/reservation': {
    query: `${reservationQuery} sfs2DayShipping`,
    answer: reservationReply(`${shippingFields} referenceFields{referenceField6}`, 'show2Day'),
  },
  'POST /vma/.*/oms/reservation': { query: reservationQuery, answer: reservationReply(shippingFields) },
  [`(GET|POST) /vma/.*vell(US|CA|MX)Site${cartsPath}`]: {
    answer: `${cartFields} totalItems totalUnitCount deliveryMode`,
  },
  [`(GET|POST) /vma/.*${cartsPath}`]: { answer: `${cartFields} totalUnitCount deliveryMode` },
  [`(GET|POST) /omni-ecom.*${cartsPath}`]: { answer: `${cartFields} totalItems deliveryMode{code}` },
};

const greetingFields = 'fromName toName message recipientEmail';
/**
 * Requests that change the bag or read a part of it. The replies to changes have few fields, so the app must read the
 * bag again.
 */
const bagContract: Record<string, AgreedFields> = {
  'POST entries': {
    query: 'refreshCart',
    body: `product{code} quantity deliveryPointOfService{storeId} egiftCardExtraInfo{${greetingFields}}`,
    answer: 'entry statusCode quantityAdded',
  },
  'PATCH entries/[^/]+': {
    query: 'refreshCart',
    body: 'entry{entryNumber} quantity fulfilled',
    answer: 'statusCode',
  },
  'PUT entries/update-to-delivery': { query: '', body: '', answer: 'guid' },
  'PUT entries/[^/]+': { query: 'refreshCart', body: 'pickupStore code quantity', answer: '' },
  'DELETE entries/[^/]+': { query: '', answer: '' },
  'GET entryInventory': { query: 'storeId', answer: 'entryInventory' },
  'POST updateCart': {
    query: 'fields refreshCart lang',
    body: `entries{entryNumber egiftCardExtraInfo{${greetingFields}}}`,
    answer: '',
  },
  '(POST|PUT) update-giftwrap': {
    query: 'hasGiftWrap hasGiftMessageOnly',
    body: 'fromName message toName',
    answer: '',
  },
  'POST vouchers': { query: 'voucherId', body: '', answer: '' },
  'DELETE vouchers/[^/]+': { query: '', answer: '' },
  'GET deliverymodes': { query: 'refreshCart lang', answer: 'deliveryModes' },
  'PUT deliverymode': { query: 'deliveryModeId refreshCart', body: '', answer: '' },
  'PUT addresses/delivery': { query: 'refreshCart addressId', body: '', answer: '' },
  'POST addresses/delivery': { query: 'refreshCart', body: addressFields, answer: addressFields },
  'DELETE addresses/delivery': { query: 'refreshCart', answer: '' },
  'POST addresses/giftCardDelivery': { query: 'refreshCart', body: 'email phone country{isocode}', answer: '' },
  'POST delivery/bopisonly': { query: 'refreshCart', body: '', answer: '' },
  'POST pickup-info': {
    query: '',
    body:
      'pickupPerson{firstName lastName email phoneNumber smsConsent} ' +
      'alternativePickupPerson{firstName lastName email} curbside',
    answer: '',
  },
};

const shapeOf = (fields?: Fields): FieldShape | true =>
  fields === undefined || parseShape(fields.match(/[^\s{}]+|[{}]/g) ?? []);

const paymentEntries = Object.entries(paymentContract).map(
  ([step, fields]) => [`\\w+ .*/users/[^/]+/carts/[^/]+/checkout/payment/${step}`, fields] as const,
);
const bagEntries = Object.entries(bagContract).map(([change, fields]) => {
  const [method, step] = change.split(' ');
  return [`${method} /vma/.*/carts/[^/]+/${step}`, fields] as const;
});
const contract = [
  ...paymentEntries,
  ...bagEntries,
  ...Object.entries(indianContract),
  ...Object.entries(cartAndOrderContract),
  ...Object.entries(serviceContract),
].map(([route, { query, body, answer }]) => ({
  route: new RegExp(`^${route}$`),
  query: shapeOf(query),
  body: shapeOf(body),
  answer: shapeOf(answer),
  isSilent: answer === '',
}));
const findContract = ({ method, path }: Call) => contract.find(({ route }) => route.test(`${method} ${path}`));

export function checkRequest(call: Call) {
  const callContract = findContract(call);
  if (!callContract) return;
  const query: UnknownRecord = Object.fromEntries(call.query);
  const unknown = [...findUnknownFields(query, callContract.query), ...findUnknownFields(call.body, callContract.body)];
  if (unknown.length === 0) return;
  const fault = `${call.method} ${call.path} does not take ${unknown.join(', ')}`;
  // The app shows only a general error, so the console tells the developer which field is wrong.
  console.error(fault);
  throw refusal('ValidationError', fault);
}

export function removeUnknownFields(call: Call, reply: Reply): Reply {
  const callContract = findContract(call);
  if (!callContract || reply.status >= 300) return reply;
  return new Reply(
    reply.status,
    callContract.isSilent ? '' : pickFields(reply.body, callContract.answer),
    reply.headers,
  );
}

const isEmpty = (value: unknown) => value === undefined || value === null || (Array.isArray(value) && !value.length);

function omitEmptyFields(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(omitEmptyFields);
  if (!isRecord(value) || value instanceof Uint8Array) return value;
  const filledFields = Object.entries(value).filter(([, fieldValue]) => !isEmpty(fieldValue));
  return Object.fromEntries(filledFields.map(([name, fieldValue]) => [name, omitEmptyFields(fieldValue)]));
}

/**
 * The commerce platform leaves out fields without a value, and empty lists. Its paths contain the name of a country's
 * site. All other services, for example for content, reviews and loyalty, send complete replies.
 */
export const omitEmptyPlatformFields = ({ params }: Call, reply: Reply): Reply =>
  params.site && reply.status < 300 ? new Reply(reply.status, omitEmptyFields(reply.body), reply.headers) : reply;
