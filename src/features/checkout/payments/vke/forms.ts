import pickBy from 'lodash/pickBy';
import { VellsClient } from '@/core/client';
import type { AdyenCardInfo } from '@/data/vke/adyen';
import type { Address } from '@/records/address';
import { actionCreators, type Dispatch, getState, requestResult, vkeFlows } from '@/store';
import type { Checkout } from '../../model/checkout';
import type { Outcome, PaymentWay } from '../types';

/** The payment provider has forms of its own for cards, and for the banks of two countries. */
export type Form = 'scheme' | 'bcmc' | 'ideal' | 'eps';

/** The last form that was filled in was this one. */
export const isEntered = ({ adyenCardInfo }: Pick<Checkout, 'adyenCardInfo'>, form: Form) =>
  adyenCardInfo?.type === form && Boolean(adyenCardInfo.encryptedCardNumber ?? adyenCardInfo.issuer);

/** Who gets the bill, without anything that pays it. */
export const billOf = (info: AdyenCardInfo = {}): AdyenCardInfo =>
  pickBy(info, (_value, name) => name.startsWith('billTo') || name === 'useDeliveryAddress');

/** The payment provider's own names for an address. */
export const billTo = ({ firstName, lastName, line1, line2, town, postalCode, email }: Partial<Address>) => ({
  billToFirstName: firstName,
  billToLastName: lastName,
  billToStreet1: line1,
  billToStreet2: line2,
  billToCity: town,
  billToPostalCode: postalCode,
  billToCountry: VellsClient.getInstance().getAppCountry(),
  billToEmail: email,
});

/** Bills that go where the parcel goes follow it when it is sent elsewhere, but stay at home when that is a pickup point. */
export function withBill({ adyenCardInfo, cart: { deliveryAddress } }: Checkout): AdyenCardInfo {
  if (!adyenCardInfo?.useDeliveryAddress || !deliveryAddress) return { ...adyenCardInfo };
  return { ...adyenCardInfo, ...(deliveryAddress.cnC ? { useDeliveryAddress: false } : billTo(deliveryAddress)) };
}

/** What was entered stands until its line is tapped again. */
export const askFor =
  (form: Form): NonNullable<PaymentWay['choose']> =>
  async ({ dispatch, read }, _line, isChosen) => {
    const { adyenCardInfo, offered } = read();
    if (!isChosen && isEntered({ adyenCardInfo }, form)) return true;
    const entered = await vkeFlows.cart.setAdyenCardInfo(dispatch, form, offered);
    if (entered) actionCreators.cart.setAdyenCardInfo(dispatch, { ...billOf(adyenCardInfo), ...entered });
    return entered !== false;
  };

/** The flows only say that nothing was paid; their request knows why. Nothing: the shopper has turned back. */
export function whyNotPaid(dispatch: Dispatch, { adyenCardInfo }: Checkout): Outcome {
  // A card that was refused is gone. Its address serves for the next attempt.
  if (!getState().cart.adyenCardInfo) actionCreators.cart.setAdyenCardInfo(dispatch, billOf(adyenCardInfo));
  const error = requestResult(getState(), 'cart', 'placeAdyenOrder')?.error;
  if (error) throw error;
  return undefined;
}
