import { translationKeys, useTr } from '@/i18n';
import {
  type AccountFormProps,
  accountButtonProps,
  accountFieldStyles,
  createRepeatedPasswordFieldKind,
  getMemberFields,
  newPasswordOptions,
} from './account';
import { BaseForm } from './BaseForm';

const { actions, errors, form } = translationKeys.keel.registration;

export function RegistrationForm({ fieldsOptions, fieldsStyleConfig, ...props }: AccountFormProps) {
  const tr = useTr();
  const member = getMemberFields(tr, form, errors.password);
  return (
    <BaseForm
      {...props}
      name="RegistrationForm"
      fieldsTypes={{
        ...member.fieldsTypes,
        confirmPassword: createRepeatedPasswordFieldKind('password', tr.string(errors.password.mismatch)),
      }}
      fieldsOptions={{
        ...member.fieldsOptions,
        password: { ...newPasswordOptions, label: tr.string(form.password.label) },
        confirmPassword: { ...newPasswordOptions, label: tr.string(form.confirmPassword.label) },
        ...fieldsOptions,
      }}
      fieldsStyleConfig={{ ...accountFieldStyles, ...fieldsStyleConfig }}
      button={{ ...accountButtonProps, title: tr.string(actions.submit.actionBtn) }}
    />
  );
}
