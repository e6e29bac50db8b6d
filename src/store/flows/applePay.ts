import { findStateCode } from '@/commerce/regions';
import {
  type ApplePayContact,
  fillMissingShippingContactWithDefaultValues,
  joinIntoTwoLines,
  normalizeApplePayAddress,
} from '@/commerce/walletAddresses';
import { VellsClient } from '@/core/client';
import type { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import type { ApplePayDetails, PaymentResponse } from '@/platform/payments';
import { countries } from '@/platform/text';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { createApplePaySheet, reportUnverifiedAddress } from './applePaySheet';
import { isCountryWithStates, type WalletOrder, type WalletPurchase } from './wallet';
import { walletEdition } from './walletEditions';
import { setAddressAndReserve, walletFlow } from './walletFlow';

const getAppCountry = () => VellsClient.getInstance().getAppCountry();

/**
 * Splits the street into one or two lines, as in the bag's address. The shop may ship to the address in the payment, so
 * both addresses must have the same lines.
 */
function toAddressLines(street = '') {
  const [first, second] = joinIntoTwoLines(street.split('\n'));
  return second ? [first, second] : [first];
}

const toBillingContact = ({ name, postalAddress = {} }: ApplePayContact = {}) => ({
  addressLines: toAddressLines(postalAddress.street),
  administrativeArea: postalAddress.state ?? '',
  country: postalAddress.country ?? getAppCountry(),
  postalCode: postalAddress.postalCode ?? '',
  countryCode: postalAddress.ISOCountryCode ?? getAppCountry(),
  familyName: name?.familyName ?? '',
  givenName: name?.givenName ?? '',
  locality: postalAddress.city ?? '',
});

const toShippingContact = (contact: ApplePayContact = {}) => ({
  ...toBillingContact(contact),
  emailAddress: contact.emailAddress ?? '',
  phoneNumber: contact.phoneNumber ?? '',
});

/** Returns the store's address with the name of the pickup person. */
function toPickupContact(person: NonNullable<WalletOrder['pickupAddress']>): ReturnType<typeof toShippingContact> {
  const { firstName, lastName, addLine1, addLine2, stateCode } = person;
  const [countryCode = '', state = ''] = (stateCode ?? getAppCountry()).split('-');
  return {
    addressLines: [addLine1, addLine2].flatMap((line) => line || []),
    administrativeArea: findStateCode(countryCode, state),
    country: countries.name(countryCode) ?? getAppCountry(),
    postalCode: person.postcode,
    countryCode,
    familyName: lastName || firstName,
    // The back end expects the trailing space.
    givenName: `${firstName} ${lastName || firstName} `,
    locality: person.city,
    emailAddress: person.email,
    phoneNumber: person.phoneNumber,
  };
}

const createPaymentObject = (
  { billingContact, paymentData, paymentMethod }: ApplePayDetails,
  shippingContact: ReturnType<typeof toShippingContact>,
) =>
  JSON.stringify({
    billingContact: toBillingContact(billingContact),
    shippingContact,
    token: { paymentData, paymentMethod, transactionIdentifier: paymentData.header.transactionId },
  });

type Authorisation = { response: PaymentResponse<'apple-pay'>; total?: string; isVerified: () => Promise<boolean> };

async function pay(
  dispatch: Dispatch,
  order: WalletOrder,
  { response: { details }, isVerified }: Authorisation,
  requireTotal: () => Promise<void>,
): Promise<WalletPurchase> {
  const { apple } = walletEdition();
  const { allocatedOrderNumber, pickupOnly, pickupAddress } = order;
  const { shippingContact, billingContact } = details;
  for (const contact of [shippingContact, billingContact])
    if (contact) fillMissingShippingContactWithDefaultValues(contact);
  const contact: ApplePayContact = { ...shippingContact, phoneNumber: apple.formatPhone(shippingContact?.phoneNumber) };
  const address = normalizeApplePayAddress(contact, isCountryWithStates(order));
  const isPostalCodeVerified = await isVerified();
  const { avsVerified, reservationDetails } = await setAddressAndReserve(dispatch, order, {
    address,
    isPostalCodeVerified,
  }).catch((error: VellsException) => {
    if (error.errorType === 'UnverifiedAddress') reportUnverifiedAddress(order);
    throw error;
  });
  await apple.updateTax?.(address);
  await requireTotal();
  const receiver = pickupOnly && pickupAddress ? toPickupContact(pickupAddress) : toShippingContact(contact);
  const placed = await apple.pay({ paymentObject: createPaymentObject(details, receiver), avsVerified });
  return { allocatedOrderNumber, ...placed, reservationDetails };
}

const payWithApplePay = walletFlow({
  request: cartActionCreators.placeApplePayOrder,
  fallbackErrorType: 'ApplePayUnavailable',
  readSheet: () => vellsDataSource.cart.applePayRequestData(),
  totalOf: ({ total }) => total?.amount,
  async show(order, data): Promise<Authorisation> {
    const sheet = createApplePaySheet(order, data);
    return { response: await sheet.show(), total: sheet.total(), isVerified: sheet.isVerified };
  },
  pay,
});

export const placeApplePayOrderChainActionCreator: typeof payWithApplePay = async (dispatch, isInView) => {
  cartActionCreators.setApplePayScreen(dispatch, true);
  try {
    return await payWithApplePay(dispatch, isInView);
  } finally {
    cartActionCreators.setApplePayScreen(dispatch, false);
  }
};
