import { translationKeys, useTr } from '@/i18n';
import {
  type AccountFormProps,
  accountButtonProps,
  accountFieldStyles,
  createPasswordFieldKind,
  createRepeatedPasswordFieldKind,
  currentPasswordOptions,
  newPasswordOptions,
} from './account';
import { BaseForm } from './BaseForm';

const { actions, form } = translationKeys.keel.changePassword;

export function ChangePassword({ fieldsOptions, fieldsStyleConfig, ...props }: AccountFormProps) {
  const tr = useTr();
  const errors = form.errors.password;
  const password = createPasswordFieldKind(tr, errors);
  return (
    <BaseForm
      {...props}
      name="ChangePasswordComponent"
      fieldsTypes={{
        currentPassword: password,
        newPassword: password,
        confirmPassword: createRepeatedPasswordFieldKind('newPassword', tr.string(errors.mismatch)),
      }}
      fieldsOptions={{
        currentPassword: { ...currentPasswordOptions, label: tr.string(form.currentPassword.label) },
        newPassword: { ...newPasswordOptions, label: tr.string(form.newPassword.label) },
        confirmPassword: { ...newPasswordOptions, label: tr.string(form.confirmPassword.label) },
        ...fieldsOptions,
      }}
      fieldsStyleConfig={{ ...accountFieldStyles, ...fieldsStyleConfig }}
      button={{ ...accountButtonProps, title: tr.string(actions.submit.actionBtn) }}
    />
  );
}
