import { ADDRESS_LINE_REGEX, isSameAddress } from '@/commerce/addressRules';
import { stripPhonePunctuation } from '@/commerce/text';
import { ignore } from '@/core/ignore';
import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { Address } from '@/records/address';
import { type Dispatch, getState, requestResult, vkaFlows } from '@/store';
import { removeShippingAddress } from '@/store/flows/delivery';
import { automation } from '@/ui/automation';
import { showErrorPopup } from '@/ui/popups';
import { createAmericanTownFields } from '../model/americanTownFields';
import { isCopyOf } from '../model/savedAddresses';
import type { AddressEdition } from './types';

const { Checkout, Common, Error: errors, Form, FormikPresets } = trKeys;
const testIds = automation.id.ShippingAddressScreen;
const { addSavedAddress, fetchSavedAddresses, removeSavedAddress, updateSavedAddress } = vkaFlows.addresses;

const createAddressLineRule = (tr: Texts) =>
  textRules().matches(ADDRESS_LINE_REGEX, tr.string(FormikPresets.INVALID_SPECIAL_CHARACTERS));

const maxPhoneLength = 15;

/**
 * Returns true if the bag is delivered to this address. Loads the bag first, because the member may have changed or
 * ordered it on another phone.
 */
export async function isBagDeliveredTo(dispatch: Dispatch, address: Address) {
  await vkaFlows.cart.fetchCart(dispatch).catch(ignore);
  return isCopyOf(getState().cart.data.deliveryAddress, address);
}

/**
 * Removes a deleted address from the bag, which may contain a copy of it. If the member has saved the same address
 * twice, the bag keeps the copy, because the other saved address is still valid.
 */
export async function removeAddressFromBag(dispatch: Dispatch, address: Address, saved: readonly Address[] = []) {
  const isSavedTwice = saved.some((other) => other.id !== address.id && isSameAddress(other, address));
  if (!(await isBagDeliveredTo(dispatch, address)) || isSavedTwice) return;
  await removeShippingAddress(dispatch).catch(showErrorPopup);
}

/**
 * Calls `send` to correct the address of the bag, but only if the bag is delivered to `edited`, the address before the
 * correction.
 */
export async function correctAddressInBag(
  dispatch: Dispatch,
  edited: Address | undefined,
  send: () => Promise<unknown>,
) {
  if (edited && (await isBagDeliveredTo(dispatch, edited))) await send().catch(showErrorPopup);
}

export const vkaAddressEdition: AddressEdition = {
  fields: (country) => [
    {
      name: 'firstName',
      label: Form.FIRST_NAME,
      preset: 'firstName',
      rule: ({ noNumbers }, tr) => noNumbers.required().min(2, tr.string(errors.FORM_MORE_LETTER)),
      automationId: testIds.FirstName,
    },
    {
      name: 'lastName',
      label: Form.LAST_NAME,
      preset: 'lastName',
      rule: ({ noNumbers }) => noNumbers.required(),
      automationId: testIds.LastName,
    },
    {
      name: 'line1',
      label: Form.ADDRESS,
      preset: 'address',
      input: 'suggestions',
      rule: (_presets, tr) => createAddressLineRule(tr).required(),
      automationId: testIds.Address,
    },
    {
      name: 'line2',
      label: Form.ADDRESS_2,
      isMarkedOptional: true,
      preset: 'address2',
      rule: (_presets, tr) => createAddressLineRule(tr),
      automationId: testIds.AddressLine2,
    },
    ...createAmericanTownFields(country, { postalCode: testIds.Zip, town: testIds.City, region: testIds.State }),
    {
      name: 'phone',
      label: Form.PHONE,
      preset: 'phone',
      normalise: (typed) => (typed.length > maxPhoneLength ? stripPhonePunctuation(typed) : typed),
      rule: (_presets, tr) =>
        textRules()
          .min(10, tr.string(FormikPresets.INVALID_PHONE_NUMBER))
          .max(maxPhoneLength, tr.string(FormikPresets.INVALID_PHONE_LENGTH))
          .required(),
      automationId: testIds.Phone,
    },
  ],
  saveButtons: {
    add: { title: Common.SAVE, automationId: testIds.SaveButton },
    edit: { title: Common.UPDATE, automationId: testIds.UpdateChangesButton },
  },
  hasPickupPoints: true,
  needsVerification: () => true,

  addressesOf: ({ addresses }) => addresses.data.addresses,
  requestOf: (state) => requestResult(state, 'addresses', 'fetchSavedAddresses'),
  fetch: fetchSavedAddresses,
  async add(dispatch, address) {
    const added = await addSavedAddress(dispatch, address);
    return { isInBag: false, address: { ...address, ...added } };
  },
  async change(dispatch, address, isCheckoutMode) {
    const edited = getState().addresses.data.addresses?.find(({ id }) => id === address.id);
    await updateSavedAddress(dispatch, address);
    // The checkout updates the bag itself, because it must also renew the reservation.
    if (!isCheckoutMode)
      await correctAddressInBag(dispatch, edited, () => vkaFlows.cart.setShippingAddress(dispatch, { address }));
    return { isInBag: false, address };
  },
  async remove(dispatch, address) {
    await removeSavedAddress(dispatch, address);
    await removeAddressFromBag(dispatch, address, vkaAddressEdition.addressesOf(getState()));
  },

  selectionStep: {
    confirm: { title: Common.CONTINUE, automationId: automation.id.ShippingDetails.ContinueButton },
    add: Checkout.ADD_NEW_ADDRESS,
    canUse: (selected) => selected !== undefined,
    followsBag: true,
  },
};
