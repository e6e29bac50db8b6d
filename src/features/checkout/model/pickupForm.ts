import { CART_TYPE } from '@/commerce/entries';
import { stripPhonePunctuation } from '@/commerce/text';
import { type Texts, trKeys } from '@/i18n';
import { text } from '@/platform/forms';
import type { Address } from '@/records/address';
import type { PickupDetails } from '@/records/cart';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';
import type { Checkout } from './checkout';

const { Error: errors, Form, FormikPresets, PickupInfo } = trKeys;

/** What is known of the shopper, so that he types nothing twice: from the last time, the parcel, his address book. */
export function firstValues({ cart, cartType, user }: Checkout, saved: readonly Address[] = []) {
  const { pickupPerson, alternativePickupPerson: other, curbside = false } = cart.pickupInfo ?? {};
  // The address book is newer than the copy in the member's record.
  const home = saved.find(({ defaultAddress }) => defaultAddress) ?? user.defaultAddress;
  // What is picked up has no address, or that of the store.
  const known = [cartType === CART_TYPE.BOPIS_ONLY ? undefined : cart.deliveryAddress, home];
  const first = (name: 'firstName' | 'lastName' | 'phone') => known.map((address) => address?.[name]).find(Boolean);
  return {
    firstName: pickupPerson?.firstName || first('firstName') || user.firstName || '',
    lastName: pickupPerson?.lastName || first('lastName') || user.lastName || '',
    /** The shop writes to the member, whoever comes. */
    email: user.uid ?? '',
    phoneNumber: stripPhonePunctuation(pickupPerson?.phoneNumber || first('phone') || ''),
    smsConsent: pickupPerson?.smsConsent ?? false,
    curbside,
    hasAlternate: Boolean(other?.firstName && other.lastName),
    alternateFirstName: other?.firstName ?? '',
    alternateLastName: other?.lastName ?? '',
    alternateEmail: other?.email ?? '',
  };
}

export type PickupValues = ReturnType<typeof firstValues>;
export const noAlternate = { alternateFirstName: '', alternateLastName: '', alternateEmail: '' };

export function pickupRules(tr: Texts) {
  const { email } = regexSchemaPresets(tr);
  const short = tr.string(errors.FORM_MORE_LETTER);
  return defineSchema({
    firstName: text().label(tr.string(Form.FIRST_NAME)).required(tr.string(PickupInfo.ERROR_FIRST_NAME)).min(2, short),
    lastName: text().label(tr.string(Form.LAST_NAME)).required(tr.string(PickupInfo.ERROR_LAST_NAME)),
    email: email.label(tr.string(Form.EMAIL)).required(),
    phoneNumber: text()
      .label(tr.string(Form.PHONE))
      .required(tr.string(PickupInfo.ERROR_PHONE))
      .min(10, tr.string(FormikPresets.INVALID_PHONE_NUMBER))
      .max(15, tr.string(FormikPresets.INVALID_PHONE_LENGTH)),
    alternateFirstName: text().when('hasAlternate', (isWanted, rules) =>
      isWanted ? rules.required(tr.string(PickupInfo.ALT_ERROR_FIRST_NAME)).min(2, short) : rules,
    ),
    alternateLastName: text().when('hasAlternate', (isWanted, rules) =>
      isWanted ? rules.required(tr.string(PickupInfo.ALT_ERROR_LAST_NAME)) : rules,
    ),
    alternateEmail: email.when('hasAlternate', (isWanted, rules) =>
      isWanted ? rules.required(tr.string(PickupInfo.ALT_ERROR_EMAIL)) : rules,
    ),
  });
}

/** `hasCurbside`: the store brings orders out. */
export function pickupDetails(values: PickupValues, hasCurbside: boolean): PickupDetails {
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
