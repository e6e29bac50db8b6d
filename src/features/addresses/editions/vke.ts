import { numericPostalCode } from '@/commerce/addressRules';
import { normalisePhone } from '@/commerce/phones';
import { clickAndCollect } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { type Texts, trKeys } from '@/i18n';
import { text } from '@/platform/forms';
import { type Dispatch, getState, vkeFlows } from '@/store';
import { automation } from '@/ui/automation';
import type { AddressEdition } from './types';
import { isBagSentTo, vka } from './vka';

const { Checkout, Error: errors, Form, FormikPresets } = trKeys;
const ids = automation.id.ShippingAddressScreen;

const hasLetter = /\p{L}/u;
const longestName = 30;
const longestPostalCode = 10;
const isNumeric = (country: string) => numericPostalCode.includes(country);

const limit = (number: number, tr: Texts) => [number, tr.string(errors.CHARACTERS_MAXIMUM, { number })] as const;
const requiredName = (tr: Texts) => text().required().matches(hasLetter, tr.string(FormikPresets.INVALID_VALUE_ERROR));

/**
 * Returns true if the bag is delivered to the member's default address. Only then can a new default address replace it.
 * Otherwise, the shopper has chosen another destination, such as a pickup point.
 */
async function isBagSentHome(dispatch: Dispatch) {
  const home = vka.addressesOf(getState())?.find(({ defaultAddress }) => defaultAddress);
  return home !== undefined && (await isBagSentTo(dispatch, home));
}

export const vke: AddressEdition = {
  fields: (country) => [
    {
      name: 'firstName',
      label: Form.FIRST_NAME,
      preset: 'firstName',
      rule: (_presets, tr) =>
        text()
          .required()
          .min(2, tr.string(errors.FORM_MORE_LETTER))
          .max(...limit(longestName, tr))
          .matches(hasLetter, tr.string(FormikPresets.INVALID_VALUE_ERROR)),
      automationId: ids.FirstName,
    },
    {
      name: 'lastName',
      label: Form.LAST_NAME,
      preset: 'lastName',
      rule: (_presets, tr) => requiredName(tr).max(...limit(longestName, tr)),
      automationId: ids.LastName,
    },
    {
      name: 'line1',
      label: Form.ADDRESS,
      preset: 'address',
      input: 'suggestions',
      rule: () => text().required(),
      automationId: ids.Address,
    },
    {
      name: 'line2',
      label: [Form.APARTMENT, Form.COMPANY],
      isMarkedOptional: true,
      preset: 'address2',
      automationId: ids.AddressLine2,
    },
    {
      name: 'town',
      label: [Form.TOWN, Form.CITY],
      preset: 'city',
      isHalf: true,
      rule: (_presets, tr) => requiredName(tr),
      automationId: ids.City,
    },
    {
      name: 'postalCode',
      label: Form.POSTAL_CODE,
      preset: 'zip',
      isHalf: true,
      // Removes the country, which shoppers often type, and phones fill in: "A-1010" or "CH-8001".
      keep: (typed) => (isNumeric(country) ? typed.replace(/^[a-z]{1,2}\W*(?=\d)/i, '') : typed),
      rule: (_presets, tr) =>
        text()
          .required()
          .max(...limit(longestPostalCode, tr))
          .matches(isNumeric(country) ? /^\d+$/ : /^\w/, tr.string(FormikPresets.INVALID_POSTAL_CODE)),
      automationId: ids.Zip,
    },
    {
      name: 'email',
      label: Form.EMAIL,
      preset: 'email',
      rule: ({ email }) => email,
      automationId: ids.Email,
    },
    {
      name: 'phone',
      label: Form.PHONE,
      preset: 'phone',
      keep: normalisePhone,
      rule: ({ vkePhone }) => vkePhone.required(),
      automationId: ids.Phone,
    },
  ],
  save: {
    add: { title: Checkout.SAVE, automationId: ids.SaveButton },
    edit: { title: Checkout.SAVE_CHANGES, automationId: ids.SaveChangesButton },
  },
  hasNoticeBelow: true,
  asksBeforeLeaving: true,
  isKeptOnDemand: true,
  hasPickupPoints: true,
  showsPhone: true,
  needsVerification: ({ isSfsEligible = false, avsFlag = false }) => isSfsEligible && avsFlag,

  addressesOf: vka.addressesOf,
  requestOf: vka.requestOf,
  fetch: vka.fetch,
  async add(dispatch, address, isCheckoutMode) {
    // An address that is added on an account screen changes the bag only if it is the new default address and the bag
    // is delivered to the old one. Without a bag, it is only saved in the address book.
    const isForBag = isCheckoutMode || (address.defaultAddress && (await isBagSentHome(dispatch)));
    if (!isForBag || !getState().cart.data.guid) return vka.add(dispatch, address, isCheckoutMode);
    const added = await vkeFlows.cart.addAndSetShippingAddress(dispatch, address);
    await vka.fetch(dispatch).catch(ignore);
    return { isInBag: true, address: { ...address, ...added } };
  },
  change: vka.change,
  remove: vka.remove,

  choice: {
    confirm: { title: Checkout.USE_THIS_ADDRESS, automationId: automation.id.ShippingDetails.UseThisAddressButton },
    add: Checkout.USE_NEW_ADDRESS,
    pickUp: Checkout.USE_PICKUP_LOCATION,
    opensWithoutAddress: true,
    canUse: (selected, saved) => selected !== undefined && (clickAndCollect() || saved?.length !== 0),
  },
};
