import { numericPostalCode } from '@/commerce/addressRules';
import { normalisePhone } from '@/commerce/phones';
import { clickAndCollect } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { type Dispatch, getState, vkeFlows } from '@/store';
import { automation } from '@/ui/automation';
import type { AddressEdition } from './types';
import { isBagDeliveredTo, vkaAddressEdition } from './vka';

const { Checkout, Error: errors, Form, FormikPresets } = trKeys;
const testIds = automation.id.ShippingAddressScreen;

const anyLetterPattern = /\p{L}/u;
const maxNameLength = 30;
const maxPostalCodeLength = 10;
const hasNumericPostalCode = (country: string) => numericPostalCode.includes(country);

const createLengthLimit = (number: number, tr: Texts) =>
  [number, tr.string(errors.CHARACTERS_MAXIMUM, { number })] as const;
const createRequiredNameRule = (tr: Texts) =>
  textRules().required().matches(anyLetterPattern, tr.string(FormikPresets.INVALID_VALUE_ERROR));

/**
 * Returns true if the bag is delivered to the member's default address. If the member then saves a new default address,
 * the bag gets it, too. A bag with another destination, such as a pickup point, stays unchanged.
 */
async function isBagDeliveredToDefaultAddress(dispatch: Dispatch) {
  const home = vkaAddressEdition.addressesOf(getState())?.find(({ defaultAddress }) => defaultAddress);
  return home !== undefined && (await isBagDeliveredTo(dispatch, home));
}

export const vkeAddressEdition: AddressEdition = {
  fields: (country) => [
    {
      name: 'firstName',
      label: Form.FIRST_NAME,
      preset: 'firstName',
      rule: (_presets, tr) =>
        textRules()
          .required()
          .min(2, tr.string(errors.FORM_MORE_LETTER))
          .max(...createLengthLimit(maxNameLength, tr))
          .matches(anyLetterPattern, tr.string(FormikPresets.INVALID_VALUE_ERROR)),
      automationId: testIds.FirstName,
    },
    {
      name: 'lastName',
      label: Form.LAST_NAME,
      preset: 'lastName',
      rule: (_presets, tr) => createRequiredNameRule(tr).max(...createLengthLimit(maxNameLength, tr)),
      automationId: testIds.LastName,
    },
    {
      name: 'line1',
      label: Form.ADDRESS,
      preset: 'address',
      input: 'suggestions',
      rule: () => textRules().required(),
      automationId: testIds.Address,
    },
    {
      name: 'line2',
      label: [Form.APARTMENT, Form.COMPANY],
      isMarkedOptional: true,
      preset: 'address2',
      automationId: testIds.AddressLine2,
    },
    {
      name: 'town',
      label: [Form.TOWN, Form.CITY],
      preset: 'city',
      isHalf: true,
      rule: (_presets, tr) => createRequiredNameRule(tr),
      automationId: testIds.City,
    },
    {
      name: 'postalCode',
      label: Form.POSTAL_CODE,
      preset: 'zip',
      isHalf: true,
      // Removes the country, which shoppers often type, and phones fill in: "A-1010" or "CH-8001". British codes such as
      // "LS1 4AP" stay unchanged.
      normalise: (typed) =>
        hasNumericPostalCode(country) ? typed.replace(/^[a-z]{1,2}\W*(?=\d{4,5}\s*$)/i, '') : typed,
      rule: (_presets, tr) =>
        textRules()
          .required()
          .max(...createLengthLimit(maxPostalCodeLength, tr))
          .matches(hasNumericPostalCode(country) ? /^\d+$/ : /^\w/, tr.string(FormikPresets.INVALID_POSTAL_CODE)),
      automationId: testIds.Zip,
    },
    {
      name: 'email',
      label: Form.EMAIL,
      preset: 'email',
      rule: ({ email }) => email,
      automationId: testIds.Email,
    },
    {
      name: 'phone',
      label: Form.PHONE,
      preset: 'phone',
      normalise: normalisePhone,
      rule: ({ vkePhone }) => vkePhone.required(),
      automationId: testIds.Phone,
    },
  ],
  saveButtons: {
    add: { title: Checkout.SAVE, automationId: testIds.SaveButton },
    edit: { title: Checkout.SAVE_CHANGES, automationId: testIds.SaveChangesButton },
  },
  hasNoticeBelow: true,
  asksBeforeLeaving: true,
  isSavingOptional: true,
  hasPickupPoints: true,
  showsPhone: true,
  needsVerification: ({ isSfsEligible = false, avsFlag = false }) => isSfsEligible && avsFlag,

  addressesOf: vkaAddressEdition.addressesOf,
  requestOf: vkaAddressEdition.requestOf,
  fetch: vkaAddressEdition.fetch,
  async add(dispatch, address, isCheckoutMode) {
    // An address that is added on an account screen changes the bag only if it is the new default address and the bag
    // is delivered to the old one. Without a bag, it is only saved in the address book.
    const isForBag = isCheckoutMode || (address.defaultAddress && (await isBagDeliveredToDefaultAddress(dispatch)));
    if (!isForBag || !getState().cart.data.guid) return vkaAddressEdition.add(dispatch, address, isCheckoutMode);
    const added = await vkeFlows.cart.addAndSetShippingAddress(dispatch, address);
    await vkaAddressEdition.fetch(dispatch).catch(ignore);
    return { isInBag: true, address: { ...address, ...added } };
  },
  change: vkaAddressEdition.change,
  remove: vkaAddressEdition.remove,

  selectionStep: {
    confirm: { title: Checkout.USE_THIS_ADDRESS, automationId: automation.id.ShippingDetails.UseThisAddressButton },
    add: Checkout.USE_NEW_ADDRESS,
    pickUp: Checkout.USE_PICKUP_LOCATION,
    opensWithoutAddress: true,
    canUse: (selected, saved) => selected !== undefined && (clickAndCollect() || saved?.length !== 0),
  },
};
