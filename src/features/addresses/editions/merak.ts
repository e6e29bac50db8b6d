import {
  addressNameRegex,
  getPhoneNumberRegex,
  getPinCodeRegex,
  INDIAN_NAME_REGEX,
  MAX_ADDRESS_LINE_LENGTH,
  MAX_CITY_LENGTH,
  SPECIAL_CHARACTER_REGEX,
  toIndianAddressLine,
} from '@/commerce/addressRules';
import { normaliseIndianPhone } from '@/commerce/phones';
import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { Address } from '@/records/address';
import { getState, merakFlows, requestResult } from '@/store';
import { automation } from '@/ui/automation';
import { canDeliverToPinCode } from '../model/pinCode';
import type { AddressEdition } from './types';
import { correctAddressInBag, removeAddressFromBag, vkaAddressEdition } from './vka';

const { Error: errors, Form, FormikPresets } = trKeys;
const testIds = automation.id.ShippingAddressScreen;
const { addSavedAddress, removeSavedAddress, updateSavedAddress } = merakFlows.addresses;

const createAllowedCharactersRule = (allowedCharacters: RegExp, tr: Texts, rules = textRules()) =>
  rules.matches(allowedCharacters, tr.string(FormikPresets.INVALID_SPECIAL_CHARACTERS));
const createAddressLineRule = (tr: Texts, allowedCharacters = SPECIAL_CHARACTER_REGEX) =>
  createAllowedCharactersRule(allowedCharacters, tr).max(MAX_ADDRESS_LINE_LENGTH, tr.string(Form.MAX_ADDRESS_LENGTH));

/**
 * Converts an address to the format of India's shop, which expects the full name of the state, only the code of the
 * country, and the name of the address in two fields.
 */
const toShopAddress = <Saved extends Omit<Address, 'id'>>({ region, country, addressName, ...address }: Saved) => ({
  ...address,
  addressName,
  c_addressName: addressName,
  country: country && { isocode: country.isocode },
  region: region && { ...region, isocode: region.name ?? region.isocode },
});

export const merakAddressEdition: AddressEdition = {
  fields: (country) => [
    {
      name: 'firstName',
      label: Form.FIRST_NAME,
      preset: 'firstName',
      rule: ({ noNumbers }, tr) =>
        createAllowedCharactersRule(INDIAN_NAME_REGEX, tr, noNumbers.required()).min(
          2,
          tr.string(errors.FORM_MORE_LETTER),
        ),
      automationId: testIds.FirstName,
    },
    {
      name: 'lastName',
      label: Form.LAST_NAME,
      preset: 'lastName',
      rule: ({ noNumbers }, tr) => createAllowedCharactersRule(INDIAN_NAME_REGEX, tr, noNumbers.required()),
      automationId: testIds.LastName,
    },
    {
      name: 'postalCode',
      label: Form.ZIP,
      preset: 'pinCode',
      input: 'pinCode',
      normalise: (typed) => typed.replace(/\s/g, ''),
      rule: (_presets, tr) =>
        textRules()
          .required()
          .matches(new RegExp(getPinCodeRegex(country) ?? ''), tr.string(FormikPresets.INVALID_PIN_CODE))
          .test(
            'reached',
            tr.string(FormikPresets.INELIGIBLE_FOR_DELIVERY),
            (pinCode) => canDeliverToPinCode(getState().pinCode?.data, pinCode) !== false,
          )
          .test('checked', tr.string(errors.NETWORK_ERROR), (pinCode) => {
            const { data, hasPendingRequest = false } = getState().pinCode ?? {};
            return hasPendingRequest || canDeliverToPinCode(data, pinCode) !== undefined;
          }),
      automationId: testIds.Zip,
    },
    {
      name: 'line1',
      label: Form.ADDRESS,
      preset: 'address',
      normalise: toIndianAddressLine,
      rule: (_presets, tr) => createAddressLineRule(tr).required(),
      automationId: testIds.Address,
    },
    {
      name: 'line2',
      label: Form.ADDRESS_2,
      isMarkedOptional: true,
      preset: 'address2',
      normalise: toIndianAddressLine,
      rule: (_presets, tr) => createAddressLineRule(tr),
      automationId: testIds.AddressLine2,
    },
    {
      name: 'town',
      label: Form.CITY,
      preset: 'city',
      normalise: toIndianAddressLine,
      rule: (_presets, tr) =>
        createAllowedCharactersRule(SPECIAL_CHARACTER_REGEX, tr)
          .max(MAX_CITY_LENGTH, tr.string(Form.MAX_CITY_LENGTH))
          .required(),
      automationId: testIds.City,
    },
    { name: 'region', label: Form.STATE, preset: 'state', input: 'state', rule: () => textRules().required() },
    {
      name: 'phone',
      label: Form.PHONE,
      preset: 'phone',
      prefix: Form.PHONE_NUMBER_PREFIX,
      normalise: normaliseIndianPhone,
      rule: (_presets, tr) => {
        const invalid = tr.string(FormikPresets.INVALID_PHONE_NUMBER);
        return textRules()
          .required(invalid)
          .matches(new RegExp(getPhoneNumberRegex(country) ?? ''), invalid);
      },
      automationId: testIds.Phone,
    },
    {
      name: 'addressName',
      label: Form.ADDRESS_NAME,
      preset: 'addressName',
      rule: (_presets, tr) => createAddressLineRule(tr, addressNameRegex).required(),
    },
  ],
  saveButtons: vkaAddressEdition.saveButtons,
  showsPhone: true,

  addressesOf: ({ user }) => user.data.addresses,
  requestOf: (state) => requestResult(state, 'user', 'fetchUser'),
  fetch: merakFlows.user.fetchUser,
  async add(dispatch, address) {
    const added = await addSavedAddress(dispatch, toShopAddress(address));
    return { isInBag: false, address: { ...toShopAddress(address), ...added } };
  },
  async change(dispatch, address, isCheckoutMode) {
    const changed = toShopAddress(address);
    const edited = merakAddressEdition.addressesOf(getState())?.find(({ id }) => id === address.id);
    await updateSavedAddress(dispatch, changed);
    // The checkout updates the bag itself, because it must also renew the reservation.
    if (!isCheckoutMode)
      await correctAddressInBag(dispatch, edited, () => merakFlows.cart.setBillingAddress(dispatch, changed));
    return { isInBag: false, address: changed };
  },
  async remove(dispatch, address) {
    await removeSavedAddress(dispatch, address);
    await removeAddressFromBag(dispatch, address, merakAddressEdition.addressesOf(getState()));
  },

  selectionStep: vkaAddressEdition.selectionStep,
};
