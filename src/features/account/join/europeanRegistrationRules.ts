import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';

const { Form, FormikPresets, PreLogin } = trKeys;

/**
 * The rules for a registration in Europe. Members of the global loyalty programme can enter their birthday later, so it
 * is not required.
 */
export function europeanRegistrationRules(tr: Texts, isGlobal: boolean) {
  const { email, firstName, lastName, password, vkeBirthday } = regexSchemaPresets(tr);
  return defineSchema({
    country: textRules().required(tr.string(PreLogin.EMPTY_COUNTRY)),
    language: textRules().required(tr.string(PreLogin.EMPTY_LANGUAGE)),
    firstName: firstName.label(tr.string(Form.FIRST_NAME)).required(tr.string(PreLogin.EMPTY_FIRST_NAME_ERROR)),
    lastName: lastName.label(tr.string(Form.LAST_NAME)).required(tr.string(PreLogin.EMPTY_LAST_NAME_ERROR)),
    username: email.required(tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
    newPassword: password,
    ...(!isGlobal && {
      birthday: vkeBirthday.label(tr.string(Form.BIRTHDAY)).required(tr.string(PreLogin.EMPTY_BIRTHDAY)),
      gender: textRules().required(tr.string(PreLogin.EMPTY_GENDER)),
    }),
  });
}

/**
 * Returns true if a new member can subscribe to e-mails. Outside the global loyalty programme, the member must be old
 * enough.
 */
export const canSubscribeToEmails = (tr: Texts, birthday: string, isGlobal: boolean) =>
  isGlobal || regexSchemaPresets(tr).vkeBirthday.required().check('birthday', { birthday }) === undefined;
