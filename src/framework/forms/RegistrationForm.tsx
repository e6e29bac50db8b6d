import { translationKeys, useTr } from '@/i18n';
import {
  type AccountFormProps,
  accountButton,
  accountLook,
  memberFields,
  newPassword,
  repeatedPasswordKind,
} from './account';
import { BaseForm } from './BaseForm';

const { actions, errors, form } = translationKeys.keel.registration;

export function RegistrationForm({ fieldsOptions, fieldsStyleConfig, ...props }: AccountFormProps) {
  const tr = useTr();
  const member = memberFields(tr, form, errors.password);
  return (
    <BaseForm
      {...props}
      name="RegistrationForm"
      fieldsTypes={{
        ...member.fieldsTypes,
        confirmPassword: repeatedPasswordKind('password', tr.string(errors.password.mismatch)),
      }}
      fieldsOptions={{
        ...member.fieldsOptions,
        password: { ...newPassword, label: tr.string(form.password.label) },
        confirmPassword: { ...newPassword, label: tr.string(form.confirmPassword.label) },
        ...fieldsOptions,
      }}
      fieldsStyleConfig={{ ...accountLook, ...fieldsStyleConfig }}
      button={{ ...accountButton, title: tr.string(actions.submit.actionBtn) }}
    />
  );
}
