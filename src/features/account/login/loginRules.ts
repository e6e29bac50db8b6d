import { type Texts, trKeys } from '@/i18n';
import { text } from '@/platform/forms';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';

const { Form, PreLogin } = trKeys;

/** Old passwords may not meet the rules for new ones. */
export const loginRules = (tr: Texts) =>
  defineSchema({
    username: regexSchemaPresets(tr).email.label(tr.string(Form.EMAIL)).required(tr.string(PreLogin.EMPTY_EMAIL_ERROR)),
    password: text()
      .label(tr.string(Form.PASSWORD))
      .required(tr.string(PreLogin.EMPTY_PASSWORD_ERROR))
      .min(8, tr.string(PreLogin.INVALID_PASSWORD_ERROR)),
  });
