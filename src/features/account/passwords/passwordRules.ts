import { type TextKey, type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { regexSchemaPresets } from '@/ui/forms';

const { ChangePassword, ForgotPassword } = trKeys;

/** Rules for a new password and its repetition. Each screen has its own names for these fields. */
const createNewPasswordRules = (tr: Texts, newName: TextKey, confirmedName: TextKey, mismatch: TextKey) => ({
  newPassword: regexSchemaPresets(tr).password.label(tr.string(newName)),
  confirmedNewPassword: textRules()
    .label(tr.string(confirmedName))
    .required()
    .when('newPassword', (newPassword, rules) =>
      rules.test('same', tr.string(mismatch), (confirmedPassword) => confirmedPassword === newPassword),
    ),
});

export const resetPasswordRules = (tr: Texts) => {
  const { ENTER_NEW_PASSWORD, CONFIRM_NEW_PASSWORD, PASSWORDS_DONT_MATCH } = ForgotPassword;
  return createNewPasswordRules(tr, ENTER_NEW_PASSWORD, CONFIRM_NEW_PASSWORD, PASSWORDS_DONT_MATCH);
};

export const changePasswordRules = (tr: Texts) => {
  const { CURRENT_PASSWORD, NEW_PASSWORD, RE_ENTER_NEW_PASSWORD, PASSWORDS_DONT_MATCH } = ChangePassword;
  return {
    oldPassword: textRules().label(tr.string(CURRENT_PASSWORD)).required(),
    ...createNewPasswordRules(tr, NEW_PASSWORD, RE_ENTER_NEW_PASSWORD, PASSWORDS_DONT_MATCH),
  };
};
