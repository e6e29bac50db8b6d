import { VellsClient } from '@/core/client';
import type { Address } from '@/records/address';
import type { GooglePaySheet } from '@/records/payment';
import { findStateCode } from './regions';

export type ApplePayContact = {
  name?: { givenName?: string; familyName?: string };
  postalAddress?: {
    /** One or more lines, separated by line breaks. */
    street?: string;
    city?: string;
    state?: string;
    postalCode?: string;
    country?: string;
    ISOCountryCode?: string;
  };
  phoneNumber?: string;
  emailAddress?: string;
};

/** An address in the format of Google Pay's payment window. */
export type GooglePayAddress = {
  recipient?: string;
  addressLine?: string[];
  city?: string;
  dependentLocality?: string;
  region?: string;
  postalCode?: string;
  country?: string;
  sortingCode?: string;
  phone?: string;
};

type WalletAddress = Omit<Address, 'id'>;

/** Adds missing values to the given contact and returns it. */
export function fillMissingShippingContactWithDefaultValues(contact: ApplePayContact) {
  const { name, postalAddress } = contact;
  if (name) name.familyName ||= name.givenName;
  if (postalAddress) {
    const country = postalAddress.ISOCountryCode || VellsClient.getInstance().getAppCountry();
    // Contacts on the phone may contain the country code in lower case.
    postalAddress.ISOCountryCode = country.toUpperCase();
    postalAddress.state &&= findStateCode(postalAddress.ISOCountryCode, postalAddress.state);
  }
  return contact;
}

/**
 * Returns two address lines, because shops accept no more. The flat is often in the third line, so all lines after the
 * first are joined.
 */
export const joinIntoTwoLines = ([first = '', ...others]: readonly string[] = []) =>
  [first, others.filter(Boolean).join(', ')] as const;

const createRegion = (country = '', state = '') => ({ isocodeShort: state, isocode: `${country}-${state}` });

export function normalizeApplePayAddress(contact: ApplePayContact, withRegion = false): WalletAddress {
  const { name, postalAddress = {}, phoneNumber, emailAddress } = contact;
  const { street = '', city, state, postalCode, ISOCountryCode = '' } = postalAddress;
  const [line1, line2] = joinIntoTwoLines(street.split('\n'));
  return {
    firstName: name?.givenName,
    lastName: name?.familyName,
    email: emailAddress,
    line1,
    line2,
    postalCode,
    town: city,
    phone: phoneNumber,
    country: { isocode: ISOCountryCode },
    ...(withRegion && { region: createRegion(ISOCountryCode, state) }),
  };
}

/** Payments need a last name, so a single name is repeated: "Ann" gives "Ann Ann". */
export const getGooglePayShippingAddressName = (name: string) =>
  name.trim().includes(' ') ? name : `${name.trim()} ${name.trim()}`;

/** Converts an address from Google Pay's payment window to the format of the payment. */
export function toGooglePayPaymentAddress(address: GooglePayAddress) {
  const [address1, address2] = joinIntoTwoLines(address.addressLine);
  return {
    phoneNumber: address.phone?.replaceAll(' ', '') ?? '',
    address3: '',
    sortingCode: address.sortingCode ?? '',
    address2,
    countryCode: address.country ?? '',
    address1,
    postalCode: address.postalCode ?? '',
    name: getGooglePayShippingAddressName(address.recipient ?? ''),
    locality: address.dependentLocality ?? '',
    administrativeArea: address.region ?? '',
  };
}

export type GooglePayPaymentAddress = ReturnType<typeof toGooglePayPaymentAddress>;

/**
 * Converts `rawAddress`, which comes from Google Pay's payment window, to the format of the commerce API. `address` is
 * the same address in the format of the payment.
 */
export function normalizeGooglePayAddress(
  address: Partial<GooglePayPaymentAddress>,
  rawAddress: GooglePayAddress,
  email = '',
  withRegion = false,
): WalletAddress {
  const [firstName = '', ...lastNames] = (address.name ?? '').trim().split(/\s+/);
  const { postalCode = '', city = '', country = '', region } = rawAddress;
  return {
    firstName,
    lastName: lastNames.join(' '),
    line1: address.address1,
    line2: address.address2,
    postalCode,
    town: city,
    phone: address.phoneNumber ?? '',
    defaultAddress: true,
    email,
    country: { isocode: country },
    ...(withRegion && { region: createRegion(country, region) }),
  };
}

/** Adds the billing address to the payment if the back end requires it. */
export function googlePayPaymentObject<T extends { paymentMethodData: { info?: object } }>(
  { allowedPaymentMethods: [method] }: Pick<GooglePaySheet, 'allowedPaymentMethods'>,
  paymentObject: T,
  billingAddress: GooglePayAddress,
): T {
  if (!method?.parameters.billingAddressRequired) return paymentObject;
  const { paymentMethodData } = paymentObject;
  const info = { ...paymentMethodData.info, billingAddress: toGooglePayPaymentAddress(billingAddress) };
  return { ...paymentObject, paymentMethodData: { ...paymentMethodData, info } };
}
