import { translationKeys, useTr } from '@/i18n';
import {
  type AccountFormProps,
  accountButton,
  accountLook,
  currentPassword,
  newPassword,
  passwordKind,
  repeatedPasswordKind,
} from './account';
import { BaseForm } from './BaseForm';

const { actions, form } = translationKeys.keel.changePassword;

export function ChangePassword({ fieldsOptions, fieldsStyleConfig, ...props }: AccountFormProps) {
  const tr = useTr();
  const errors = form.errors.password;
  const password = passwordKind(tr, errors);
  return (
    <BaseForm
      {...props}
      name="ChangePasswordComponent"
      fieldsTypes={{
        currentPassword: password,
        newPassword: password,
        confirmPassword: repeatedPasswordKind('newPassword', tr.string(errors.mismatch)),
      }}
      fieldsOptions={{
        currentPassword: { ...currentPassword, label: tr.string(form.currentPassword.label) },
        newPassword: { ...newPassword, label: tr.string(form.newPassword.label) },
        confirmPassword: { ...newPassword, label: tr.string(form.confirmPassword.label) },
        ...fieldsOptions,
      }}
      fieldsStyleConfig={{ ...accountLook, ...fieldsStyleConfig }}
      button={{ ...accountButton, title: tr.string(actions.submit.actionBtn) }}
    />
  );
}
