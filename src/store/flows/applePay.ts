import {
  type ApplePayContact,
  fillMissingShippingContactWithDefaultValues,
  normalizeApplePayAddress,
} from '@/commerce/walletAddresses';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { onlyOnce } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { ApplePayDetails } from '@/platform/payments';
import { countries } from '@/platform/text';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { openApplePaySheet, reportUnverifiedAddress } from './applePaySheet';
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
import { findStateCode } from './zipCode';

const request = cartActionCreators.placeApplePayOrder;

const appCountry = () => VellsClient.getInstance().getAppCountry();

const paidBy = ({ name, postalAddress = {} }: ApplePayContact = {}) => ({
  addressLines: (postalAddress.street ?? '').split('\n'),
  administrativeArea: postalAddress.state ?? '',
  country: postalAddress.country ?? appCountry(),
  postalCode: postalAddress.postalCode ?? '',
  countryCode: postalAddress.ISOCountryCode ?? appCountry(),
  familyName: name?.familyName ?? '',
  givenName: name?.givenName ?? '',
  locality: postalAddress.city ?? '',
});

export const sentTo = (contact: ApplePayContact = {}) => ({
  ...paidBy(contact),
  emailAddress: contact.emailAddress ?? '',
  phoneNumber: contact.phoneNumber ?? '',
});

/** The store's address, under the name of who comes for the order. */
function pickedUpBy(person: NonNullable<WalletOrder['pickupAddress']>): ReturnType<typeof sentTo> {
  const { firstName, lastName, addLine1, addLine2, stateCode } = person;
  const [countryCode = '', state = ''] = (stateCode ?? appCountry()).split('-');
  return {
    addressLines: [addLine1, addLine2].flatMap((line) => line || []),
    administrativeArea: findStateCode(state),
    country: countries.name(countryCode) ?? appCountry(),
    postalCode: person.postcode,
    countryCode,
    familyName: lastName || firstName,
    // The back end expects the blank at the end.
    givenName: `${firstName} ${lastName || firstName} `,
    locality: person.city,
    emailAddress: person.email,
    phoneNumber: person.phoneNumber,
  };
}

async function setAddress(dispatch: Dispatch, order: WalletOrder, contact: ApplePayContact, isZipVerified: boolean) {
  const mustExist = needsVerification(order);
  if (!mustExist && order.pickupOnly) return;
  const address = normalizeApplePayAddress(contact, order.countryCode === 'US');
  if (mustExist && !(await isVerified(dispatch, address))) {
    reportUnverifiedAddress(order);
    throw createAndLogVellsError({ devNote: 'AVS Verification failed', errorType: 'UnverifiedAddress' });
  }
  const avsVerified = mustExist || isZipVerified;
  const kept = { visibleInAddressBook: false, defaultAddress: false, avsVerified };
  await addAndSetShippingAddressActionCreator(dispatch, { ...address, ...kept });
}

/** The form in which the back end wants the payment. */
export const applePayPaymentObject = (
  { billingContact, paymentData, paymentMethod }: ApplePayDetails,
  shippingContact: ReturnType<typeof sentTo>,
) =>
  JSON.stringify({
    billingContact: paidBy(billingContact),
    shippingContact,
    token: { paymentData, paymentMethod, transactionIdentifier: paymentData.header.transactionId },
  });

async function pay(dispatch: Dispatch, order: WalletOrder, details: ApplePayDetails, avsVerified: boolean) {
  const { allocatedOrderNumber, cartEntries: entries, pickupOnly, pickupAddress } = order;
  const { shippingContact, billingContact } = details;
  for (const contact of [shippingContact, billingContact])
    if (contact) fillMissingShippingContactWithDefaultValues(contact);
  await setAddress(dispatch, order, shippingContact ?? {}, avsVerified);
  const wanted = { allocatedOrderNumber, entries, avsVerified, isESW: false };
  const reservationDetails = await reserveItemsChainActionCreator(dispatch, wanted);
  const receiver = pickupOnly && pickupAddress ? pickedUpBy(pickupAddress) : sentTo(shippingContact);
  const paymentObject = applePayPaymentObject(details, receiver);
  const { orderCode } = await vellsDataSource.cart.applePayAuthorizePayment({ paymentObject, avsVerified });
  if (!orderCode) throw createAndLogVellsError({ devNote: 'Missing orderCode' });
  return { orderCode, reservationDetails };
}

async function order(dispatch: Dispatch, wanted: WalletOrder): Promise<WalletPurchase> {
  const sheet = openApplePaySheet(wanted, await vellsDataSource.cart.applePayRequestData());
  const response = await sheet.show();
  const avsVerified = await sheet.isVerified();
  const payment = pay(dispatch, wanted, response.details, avsVerified);
  const { orderCode, reservationDetails } = await closeSheet(response, payment);
  const placed = await vellsDataSource.cart.applePayPlaceOrder({ orderCode, avsVerified });
  return { allocatedOrderNumber: wanted.allocatedOrderNumber, ...placed, reservationDetails };
}

/** `onCancel`: the shopper has closed the sheet, and the bag has lost its delivery address over it. */
type Options = { onCancel?: () => unknown };

/** False when the shopper closes the sheet. */
export const placeApplePayOrderChainActionCreator = onlyOnce(async (dispatch: Dispatch, options: Options = {}) => {
  const wanted = readWalletOrder();
  cartActionCreators.setApplePayScreen(dispatch, true);
  request.start(dispatch);
  try {
    const placed = await order(dispatch, wanted);
    cartActionCreators.init(dispatch);
    return placed;
  } catch (error) {
    cartActionCreators.setApplePayScreen(dispatch, false);
    // The address belongs to the wallet, not to the bag.
    await vellsDataSource.cart.removeDeliveryAddress().catch(ignore);
    await readBagAnew(dispatch);
    if (isClosedSheet(error)) {
      request.init(dispatch);
      options.onCancel?.();
      return false;
    }
    const failure = { devNote: 'Apple Pay general error', errorType: 'ApplePayUnavailable', error };
    request.fail(dispatch, createAndLogVellsError(failure));
    throw error;
  }
});
