import { isRejectedPostalCode } from '@/commerce/addressRules';
import { isDeliveryModeValidVKE } from '@/commerce/deliveryModes';
import {
  type ApplePayContact,
  fillMissingShippingContactWithDefaultValues,
  googlePayAddressOf,
  normalizeApplePayAddress,
  normalizeGooglePayAddress,
} from '@/commerce/walletAddresses';
import { createAndLogVellsError, type VellsErrorType, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { onlyOnce } from '@/core/waiting';
import { vkeDataSource } from '@/data';
import type { NewAddress } from '@/data/user';
import type { PaymentAddress, PaymentResponse } from '@/platform/payments';
import type { ApplePaySheet, GooglePaySheet } from '@/records/payment';
import type { Dispatch } from '../scheme/record';
import type { RequestActions } from '../scheme/requests';
import { cartActionCreators } from '../slices/cart';
import { getState } from '../state';
import { applePayPaymentObject, sentTo } from './applePay';
import { answerChanges, applePayDetails, newApplePaySheet } from './applePaySheet';
import { addAndSetShippingAddressActionCreator } from './delivery';
import { googlePaymentOf, openGooglePaySheet } from './googlePay';
import { reserveItemsVKEChainActionCreator } from './vkeAvailability';
import { finishOrder } from './vkePayment';
import {
  closeSheet,
  isClosedSheet,
  isSfsEligible,
  isVerified,
  needsVerification,
  readBagAnew,
  readWalletOrder,
  type WalletOrder,
  type WalletPurchase,
} from './wallet';

/** Stores only send to addresses that exist, and not everywhere. */
async function checkAddress(dispatch: Dispatch, order: WalletOrder, address: NewAddress) {
  const { avsFlag, rejectedSfsPostcodes } = getState().baseStore.data;
  if (!avsFlag) return false;
  const avsVerified = await isVerified(dispatch, address);
  if (!needsVerification(order)) return avsVerified;
  const refuse = (errorType: VellsErrorType) => createAndLogVellsError({ devNote: 'A store is to send it', errorType });
  if (!avsVerified) throw refuse('UnverifiedAddress');
  if (isRejectedPostalCode(rejectedSfsPostcodes?.postcode, address.postalCode)) throw refuse('RejectedPostalCode');
  return true;
}

/** The wallet's address is for this order only. */
async function sendTo(dispatch: Dispatch, order: WalletOrder, address: NewAddress, avsVerified: boolean) {
  const kept = { visibleInAddressBook: false, defaultAddress: false, avsVerified };
  await addAndSetShippingAddressActionCreator(dispatch, { ...address, ...kept });
  const { allocatedOrderNumber, cartEntries: entries } = order;
  return reserveItemsVKEChainActionCreator(dispatch, { allocatedOrderNumber, entries, avsVerified, isESW: false });
}

const requireCode = (orderCode?: string) => {
  if (!orderCode) throw createAndLogVellsError({ devNote: 'Missing orderCode' });
  return orderCode;
};

type Options = { onCancel?: () => unknown };

/** False when the shopper closes the sheet. */
const walletFlow = (
  request: RequestActions<object>,
  unavailable: VellsErrorType,
  place: (dispatch: Dispatch, order: WalletOrder) => Promise<WalletPurchase>,
) =>
  onlyOnce(async (dispatch: Dispatch, { onCancel }: Options = {}) => {
    const order = readWalletOrder();
    request.start(dispatch);
    try {
      const placed = await place(dispatch, order);
      cartActionCreators.init(dispatch);
      return placed;
    } catch (error) {
      await readBagAnew(dispatch);
      if (isClosedSheet(error)) {
        request.init(dispatch);
        onCancel?.();
        return false;
      }
      const { errorType } = error as VellsException;
      const isAboutAddress = errorType === 'UnverifiedAddress' || errorType === 'RejectedPostalCode';
      const shown = { devNote: 'Wallet general error', errorType: isAboutAddress ? errorType : unavailable };
      request.fail(dispatch, createAndLogVellsError(shown));
      throw error;
    }
  });

/** Prices include the tax, so only the way of delivery changes the total. */
function openSheet({ availabilities, ...order }: WalletOrder, data: ApplePaySheet) {
  const standard = getState().cart.data.deliveryMode?.code;
  const isOffered = (code: string) => isDeliveryModeValidVKE({ code }, availabilities, isSfsEligible(), standard);
  const draw = async (shown: ApplePaySheet) => applePayDetails(shown, isOffered);
  const sheet = newApplePaySheet(order, data, applePayDetails(data, isOffered));
  const answer = answerChanges(data, draw);
  for (const change of ['shippingaddresschange', 'shippingoptionchange'] as const)
    sheet.addEventListener(change, (event) => {
      const shippingIdentifier = sheet.shippingOption ?? '';
      answer(event, vkeDataSource.cart.applePayCalculateShippingTax({ shippingIdentifier }));
    });
  return sheet;
}

async function payWithApple(dispatch: Dispatch, order: WalletOrder, { details }: PaymentResponse<'apple-pay'>) {
  const { billingContact } = details;
  const shippingContact: ApplePayContact = details.shippingContact ?? {};
  for (const contact of [shippingContact, billingContact])
    if (contact) fillMissingShippingContactWithDefaultValues(contact);
  const phoneNumber = shippingContact.phoneNumber?.replace(/[^\d+]/g, '');
  const receiver = { ...shippingContact, phoneNumber };
  const address = normalizeApplePayAddress(receiver);
  const avsVerified = await checkAddress(dispatch, order, address);
  const reservationDetails = await sendTo(dispatch, order, address, avsVerified);
  const { country, town: locality, postalCode } = address;
  const place = { administrativeArea: country?.isocode, countryCode: country?.isocode, locality, postalCode };
  await vkeDataSource.cart.applePayCalculateTax({ address: JSON.stringify(place) }).catch(ignore);
  const paymentObject = applePayPaymentObject(details, sentTo(receiver));
  const { orderCode } = await vkeDataSource.cart.applePayAuthorizePayment({ paymentObject, avsVerified });
  return { code: requireCode(orderCode), reservationDetails };
}

export const placeApplePayOrderVKEChainActionCreator = walletFlow(
  cartActionCreators.placeApplePayOrder,
  'ApplePayUnavailable',
  async (dispatch, order) => {
    try {
      const response = await openSheet(order, await vkeDataSource.cart.applePayRequestData()).show();
      const { code, reservationDetails } = await closeSheet(response, payWithApple(dispatch, order, response));
      return { ...(await finishOrder(dispatch, code)), reservationDetails };
    } catch (error) {
      await vkeDataSource.cart.removeDeliveryAddress().catch(ignore);
      throw error;
    }
  },
);

async function payWithGoogle(
  dispatch: Dispatch,
  order: WalletOrder,
  data: GooglePaySheet,
  response: PaymentResponse<'android-pay'>,
) {
  const sent: Partial<PaymentAddress> = response.shippingAddress ?? {};
  // Europe's addresses have no region, and networks are four letters long: "Visa", "Mast".
  const shippingAddress = { ...googlePayAddressOf(sent), administrativeArea: '' };
  const cardNetwork = response.details.paymentDescription.slice(0, 4);
  const paymentObject = await googlePaymentOf(data, response, { cardNetwork, shippingAddress });
  const address = normalizeGooglePayAddress(shippingAddress, sent, response.payerEmail);
  const avsVerified = await checkAddress(dispatch, order, address);
  const phone = sent.phone?.replaceAll(' ', '');
  const known = { ...sent, phone, visibleInAddressBook: true, defaultAddress: false, avsVerified };
  await vkeDataSource.cart.googlePayAddShippingAddress(known);
  const reservationDetails = await sendTo(dispatch, order, address, avsVerified);
  const { orderCode } = await vkeDataSource.cart.googlePayAuthorizePayment({ paymentObject, avsVerified });
  return { code: requireCode(orderCode), reservationDetails };
}

export const placeGooglePayOrderVKEChainActionCreator = walletFlow(
  cartActionCreators.placeGooglePayOrder,
  'GooglePayUnavailable',
  async (dispatch, order) => {
    const data = await vkeDataSource.cart.googlePayRequestData();
    const response = await openGooglePaySheet(data, order.currencyCode).show();
    const { code, reservationDetails } = await closeSheet(response, payWithGoogle(dispatch, order, data, response));
    return { ...(await finishOrder(dispatch, code)), reservationDetails };
  },
);
