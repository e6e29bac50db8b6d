import { translationKeys, useTr } from '@/i18n';
import {
  type AccountFormProps,
  accountButtonProps,
  accountFieldStyles,
  currentPasswordOptions,
  getMemberFields,
} from './account';
import { BaseForm } from './BaseForm';

const { actions, form } = translationKeys.keel.updateNameOrEmail;

export function UpdateNameOrEmail({ fieldsOptions, fieldsStyleConfig, ...props }: AccountFormProps) {
  const tr = useTr();
  const member = getMemberFields(tr, form, form.password.error);
  return (
    <BaseForm
      {...props}
      name="UpdateNameOrEmail"
      fieldsTypes={member.fieldsTypes}
      fieldsOptions={{
        ...member.fieldsOptions,
        password: { ...currentPasswordOptions, submitBehavior: 'submit', label: tr.string(form.password.label) },
        ...fieldsOptions,
      }}
      fieldsStyleConfig={{ ...accountFieldStyles, ...fieldsStyleConfig }}
      button={{ ...accountButtonProps, title: tr.string(actions.submit.actionBtn) }}
    />
  );
}
