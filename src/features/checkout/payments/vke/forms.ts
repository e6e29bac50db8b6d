import pickBy from 'lodash/pickBy';
import { VellsClient } from '@/core/client';
import type { AdyenCardInfo } from '@/data/vke/adyen';
import type { Address } from '@/records/address';
import { actionCreators, type Dispatch, getState, requestResult, vkeFlows } from '@/store';
import type { Checkout } from '../../model/checkout';
import type { OrderOutcome, PaymentHandler } from '../types';

/** The payment provider has its own forms, for cards and for the banks of two countries. */
export type ProviderForm = 'scheme' | 'bcmc' | 'ideal' | 'eps';

/** The shopper has filled in this form, and no other form after it. */
export const isFormFilledIn = ({ adyenCardInfo }: Pick<Checkout, 'adyenCardInfo'>, form: ProviderForm) =>
  adyenCardInfo?.type === form && Boolean(adyenCardInfo.encryptedCardNumber ?? adyenCardInfo.issuer);

/** Only the billing address, without the card or bank. */
export const pickBillingFields = (info: AdyenCardInfo = {}): AdyenCardInfo =>
  pickBy(info, (_value, name) => name.startsWith('billTo') || name === 'useDeliveryAddress');

/** Converts an address to the provider's field names. */
export const toBillingFields = ({ firstName, lastName, line1, line2, town, postalCode, email }: Partial<Address>) => ({
  billToFirstName: firstName,
  billToLastName: lastName,
  billToStreet1: line1,
  billToStreet2: line2,
  billToCity: town,
  billToPostalCode: postalCode,
  billToCountry: VellsClient.getInstance().getAppCountry(),
  billToEmail: email,
});

/**
 * Returns the payment details with the current billing address. If it is the same as the delivery address, it changes
 * together with that address, unless the order now goes to a pickup point.
 */
export function withCurrentBillingAddress({ adyenCardInfo, cart: { deliveryAddress } }: Checkout): AdyenCardInfo {
  if (!adyenCardInfo?.useDeliveryAddress || !deliveryAddress) return { ...adyenCardInfo };
  return {
    ...adyenCardInfo,
    ...(deliveryAddress.cnC ? { useDeliveryAddress: false } : toBillingFields(deliveryAddress)),
  };
}

/** Opens the provider's form if it was not filled in before, or if the shopper taps the selected line again. */
export const openProviderForm =
  (form: ProviderForm): NonNullable<PaymentHandler['onTap']> =>
  async ({ dispatch, getCheckout }, _line, isChosen) => {
    const { adyenCardInfo, offered } = getCheckout();
    if (!isChosen && isFormFilledIn({ adyenCardInfo }, form)) return true;
    const entered = await vkeFlows.cart.setAdyenCardInfo(dispatch, form, offered);
    if (entered) actionCreators.cart.setAdyenCardInfo(dispatch, { ...pickBillingFields(adyenCardInfo), ...entered });
    return entered !== false;
  };

/**
 * The payment flows do not return why a payment has failed, so this function throws the error of the request. Returns
 * `undefined` if the shopper has cancelled.
 */
export function throwUnlessCancelled(dispatch: Dispatch, { adyenCardInfo }: Checkout): OrderOutcome {
  // A refused card is deleted from the app state, but its billing address is kept for the next attempt.
  if (!getState().cart.adyenCardInfo) actionCreators.cart.setAdyenCardInfo(dispatch, pickBillingFields(adyenCardInfo));
  const error = requestResult(getState(), 'cart', 'placeAdyenOrder')?.error;
  if (error) throw error;
  return undefined;
}
