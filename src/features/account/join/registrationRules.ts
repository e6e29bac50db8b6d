import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';

const { Form, FormikPresets, PreLogin } = trKeys;

/** The rules for a registration in the Americas. */
export function registrationRules(tr: Texts) {
  const { birthday, email, password } = regexSchemaPresets(tr);
  return defineSchema({
    country: textRules().required(tr.string(PreLogin.EMPTY_COUNTRY)),
    language: textRules().required(tr.string(PreLogin.EMPTY_LANGUAGE)),
    firstName: textRules().trim().required(tr.string(PreLogin.EMPTY_FIRST_NAME_ERROR)),
    username: email.required(tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
    newPassword: password,
    birthday: birthday.label(tr.string(Form.BIRTHDAY)),
  });
}
