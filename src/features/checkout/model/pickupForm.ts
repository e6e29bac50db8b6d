import { CART_TYPE } from '@/commerce/entries';
import { stripPhonePunctuation } from '@/commerce/text';
import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import type { Address } from '@/records/address';
import type { PickupDetails } from '@/records/cart';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';
import type { Checkout } from './checkout';

const { Error: errors, Form, FormikPresets, PickupInfo } = trKeys;

/**
 * Fills in what the app knows about the shopper: from the last pickup, the delivery address and the saved addresses.
 */
export function getInitialPickupValues({ cart, cartType, user }: Checkout, saved: readonly Address[] = []) {
  const { pickupPerson, alternativePickupPerson: other, curbside = false } = cart.pickupInfo ?? {};
  // The saved addresses are newer than the copy in the member record.
  const home = saved.find(({ defaultAddress }) => defaultAddress) ?? user.defaultAddress;
  // If everything is picked up, the delivery address is missing, or is that of the store. So it says nothing about the
  // shopper.
  const knownAddresses = [cartType === CART_TYPE.BOPIS_ONLY ? undefined : cart.deliveryAddress, home];
  const findInAddresses = (name: 'firstName' | 'lastName' | 'phone') =>
    knownAddresses.map((address) => address?.[name]).find(Boolean);
  return {
    firstName: pickupPerson?.firstName || findInAddresses('firstName') || user.firstName || '',
    lastName: pickupPerson?.lastName || findInAddresses('lastName') || user.lastName || '',
    /** The shop always writes to the member, even if another person picks up the order. */
    email: user.uid ?? '',
    phoneNumber: stripPhonePunctuation(pickupPerson?.phoneNumber || findInAddresses('phone') || ''),
    smsConsent: pickupPerson?.smsConsent ?? false,
    curbside,
    hasAlternate: Boolean(other?.firstName && other.lastName),
    alternateFirstName: other?.firstName ?? '',
    alternateLastName: other?.lastName ?? '',
    alternateEmail: other?.email ?? '',
  };
}

export type PickupValues = ReturnType<typeof getInitialPickupValues>;
export const emptyAlternatePerson = { alternateFirstName: '', alternateLastName: '', alternateEmail: '' };

export function createPickupRules(tr: Texts) {
  const { email } = regexSchemaPresets(tr);
  const short = tr.string(errors.FORM_MORE_LETTER);
  return defineSchema({
    firstName: textRules()
      .label(tr.string(Form.FIRST_NAME))
      .required(tr.string(PickupInfo.ERROR_FIRST_NAME))
      .min(2, short),
    lastName: textRules().label(tr.string(Form.LAST_NAME)).required(tr.string(PickupInfo.ERROR_LAST_NAME)),
    email: email.label(tr.string(Form.EMAIL)).required(),
    phoneNumber: textRules()
      .label(tr.string(Form.PHONE))
      .required(tr.string(PickupInfo.ERROR_PHONE))
      .min(10, tr.string(FormikPresets.INVALID_PHONE_NUMBER))
      .max(15, tr.string(FormikPresets.INVALID_PHONE_LENGTH)),
    alternateFirstName: textRules().when('hasAlternate', (isWanted, rules) =>
      isWanted ? rules.required(tr.string(PickupInfo.ALT_ERROR_FIRST_NAME)).min(2, short) : rules,
    ),
    alternateLastName: textRules().when('hasAlternate', (isWanted, rules) =>
      isWanted ? rules.required(tr.string(PickupInfo.ALT_ERROR_LAST_NAME)) : rules,
    ),
    alternateEmail: email.when('hasAlternate', (isWanted, rules) =>
      isWanted ? rules.required(tr.string(PickupInfo.ALT_ERROR_EMAIL)) : rules,
    ),
  });
}

/** `hasCurbside`: the store offers curbside pickup. */
export function toPickupDetails(values: PickupValues, hasCurbside: boolean): PickupDetails {
  const { firstName, lastName, email, phoneNumber, smsConsent } = values;
  return {
    pickupPerson: { firstName, lastName, email, phoneNumber, smsConsent },
    alternativePickupPerson: {
      firstName: values.alternateFirstName,
      lastName: values.alternateLastName,
      email: values.alternateEmail,
    },
    curbside: hasCurbside && values.curbside,
  };
}
