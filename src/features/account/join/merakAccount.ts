import { getPhoneNumberLength, getPhoneNumberRegex } from '@/commerce/addressRules';
import { removeMultiSpaces } from '@/commerce/text';
import { VellsClient } from '@/core/client';
import type { NewIndianAccount } from '@/data/merak/auth';
import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { dates } from '@/platform/text';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';

const { Form, FormikPresets, PreLogin } = trKeys;

/** Checks an Indian phone number before it is saved. The member cannot correct the number later. */
export function indianPhoneRules(tr: Texts) {
  const country = VellsClient.getInstance().getAppCountry();
  return textRules()
    .matches(new RegExp(getPhoneNumberRegex(country) ?? ''), tr.string(FormikPresets.INVALID_PHONE_NUMBER))
    .max(getPhoneNumberLength(country) ?? 15, tr.string(FormikPresets.INVALID_PHONE_LENGTH));
}

/** The rules for a registration in India. */
export function indianRegistrationRules(tr: Texts) {
  const { birthdayWithDate, email, firstName, lastName, password } = regexSchemaPresets(tr);
  return defineSchema({
    firstName: firstName.label(tr.string(Form.FIRST_NAME)).required(tr.string(PreLogin.EMPTY_FIRST_NAME_ERROR)),
    lastName: lastName.label(tr.string(Form.LAST_NAME)),
    phone: indianPhoneRules(tr).required(tr.string(FormikPresets.INVALID_PHONE_NUMBER)),
    username: email.required(tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
    newPassword: password,
    birthday: birthdayWithDate.label(tr.string(Form.BIRTHDAY)),
  });
}

/**
 * Converts the form's values for the back end, which refuses an empty last name and expects birthdays as "YYYY-MM-DD".
 */
export const toBackEndAccount = ({ birthday, ...account }: NewIndianAccount): NewIndianAccount => ({
  ...account,
  firstName: removeMultiSpaces(account.firstName),
  lastName: removeMultiSpaces(account.lastName) || ' ',
  birthday: birthday ? dates.parse(birthday, 'DD/MM/YYYY')?.format('YYYY-MM-DD') : undefined,
});
