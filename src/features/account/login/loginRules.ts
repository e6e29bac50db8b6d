import { type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';

const { Form, PreLogin } = trKeys;

/** The rules for the login form. Old passwords may be weaker than new ones must be, so only their length is checked. */
export const loginRules = (tr: Texts) =>
  defineSchema({
    username: regexSchemaPresets(tr).email.label(tr.string(Form.EMAIL)).required(tr.string(PreLogin.EMPTY_EMAIL_ERROR)),
    password: textRules()
      .label(tr.string(Form.PASSWORD))
      .required(tr.string(PreLogin.EMPTY_PASSWORD_ERROR))
      .min(8, tr.string(PreLogin.INVALID_PASSWORD_ERROR)),
  });
