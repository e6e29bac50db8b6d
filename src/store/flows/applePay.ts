import { stateCodeOf } from '@/commerce/regions';
import {
  type ApplePayContact,
  fillMissingShippingContactWithDefaultValues,
  inTwoLines,
  normalizeApplePayAddress,
} from '@/commerce/walletAddresses';
import { VellsClient } from '@/core/client';
import type { VellsException } from '@/core/errors';
import { vellsDataSource } from '@/data';
import type { ApplePayDetails, PaymentResponse } from '@/platform/payments';
import { countries } from '@/platform/text';
import type { Dispatch } from '../scheme/record';
import { cartActionCreators } from '../slices/cart';
import { openApplePaySheet, reportUnverifiedAddress } from './applePaySheet';
import { hasStates, type WalletOrder, type WalletPurchase } from './wallet';
import { deliver, walletFlow } from './walletAttempt';
import { walletTrade } from './walletTrades';

const appCountry = () => VellsClient.getInstance().getAppCountry();

/** One or two, as the bag has them: the shop may send the parcel where the payment says. */
function linesOf(street = '') {
  const [first, second] = inTwoLines(street.split('\n'));
  return second ? [first, second] : [first];
}

const paidBy = ({ name, postalAddress = {} }: ApplePayContact = {}) => ({
  addressLines: linesOf(postalAddress.street),
  administrativeArea: postalAddress.state ?? '',
  country: postalAddress.country ?? appCountry(),
  postalCode: postalAddress.postalCode ?? '',
  countryCode: postalAddress.ISOCountryCode ?? appCountry(),
  familyName: name?.familyName ?? '',
  givenName: name?.givenName ?? '',
  locality: postalAddress.city ?? '',
});

const receiverOf = (contact: ApplePayContact = {}) => ({
  ...paidBy(contact),
  emailAddress: contact.emailAddress ?? '',
  phoneNumber: contact.phoneNumber ?? '',
});

/** The store's address, under the name of who comes for the order. */
function pickedUpBy(person: NonNullable<WalletOrder['pickupAddress']>): ReturnType<typeof receiverOf> {
  const { firstName, lastName, addLine1, addLine2, stateCode } = person;
  const [countryCode = '', state = ''] = (stateCode ?? appCountry()).split('-');
  return {
    addressLines: [addLine1, addLine2].flatMap((line) => line || []),
    administrativeArea: stateCodeOf(countryCode, state),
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

/** The form in which the back end wants the payment. */
const paymentObjectOf = (
  { billingContact, paymentData, paymentMethod }: ApplePayDetails,
  shippingContact: ReturnType<typeof receiverOf>,
) =>
  JSON.stringify({
    billingContact: paidBy(billingContact),
    shippingContact,
    token: { paymentData, paymentMethod, transactionIdentifier: paymentData.header.transactionId },
  });

type Agreed = { response: PaymentResponse<'apple-pay'>; total?: string; isVerified: () => Promise<boolean> };

async function pay(
  dispatch: Dispatch,
  order: WalletOrder,
  { response: { details }, isVerified }: Agreed,
  requireTotal: () => Promise<void>,
): Promise<WalletPurchase> {
  const { apple } = walletTrade();
  const { allocatedOrderNumber, pickupOnly, pickupAddress } = order;
  const { shippingContact, billingContact } = details;
  for (const contact of [shippingContact, billingContact])
    if (contact) fillMissingShippingContactWithDefaultValues(contact);
  const contact: ApplePayContact = { ...shippingContact, phoneNumber: apple.phoneOf(shippingContact?.phoneNumber) };
  const address = normalizeApplePayAddress(contact, hasStates(order));
  const isPlaceKnown = await isVerified();
  const { avsVerified, reservationDetails } = await deliver(dispatch, order, { address, isPlaceKnown }).catch(
    (error: VellsException) => {
      if (error.errorType === 'UnverifiedAddress') reportUnverifiedAddress(order);
      throw error;
    },
  );
  await apple.settle?.(address);
  await requireTotal();
  const receiver = pickupOnly && pickupAddress ? pickedUpBy(pickupAddress) : receiverOf(contact);
  const placed = await apple.pay({ paymentObject: paymentObjectOf(details, receiver), avsVerified });
  return { allocatedOrderNumber, ...placed, reservationDetails };
}

const attempt = walletFlow({
  request: cartActionCreators.placeApplePayOrder,
  unavailable: 'ApplePayUnavailable',
  readSheet: () => vellsDataSource.cart.applePayRequestData(),
  totalOf: ({ total }) => total?.amount,
  async show(order, data): Promise<Agreed> {
    const sheet = openApplePaySheet(order, data);
    return { response: await sheet.show(), total: sheet.total(), isVerified: sheet.isVerified };
  },
  pay,
});

export const placeApplePayOrderChainActionCreator: typeof attempt = async (dispatch, isInView) => {
  cartActionCreators.setApplePayScreen(dispatch, true);
  try {
    return await attempt(dispatch, isInView);
  } finally {
    cartActionCreators.setApplePayScreen(dispatch, false);
  }
};
