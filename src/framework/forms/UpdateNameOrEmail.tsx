import { translationKeys, useTr } from '@/i18n';
import { type AccountFormProps, accountButton, accountLook, currentPassword, memberFields } from './account';
import { BaseForm } from './BaseForm';

const { actions, form } = translationKeys.keel.updateNameOrEmail;

export function UpdateNameOrEmail({ fieldsOptions, fieldsStyleConfig, ...props }: AccountFormProps) {
  const tr = useTr();
  const member = memberFields(tr, form, form.password.error);
  return (
    <BaseForm
      {...props}
      name="UpdateNameOrEmail"
      fieldsTypes={member.fieldsTypes}
      fieldsOptions={{
        ...member.fieldsOptions,
        password: { ...currentPassword, submitBehavior: 'submit', label: tr.string(form.password.label) },
        ...fieldsOptions,
      }}
      fieldsStyleConfig={{ ...accountLook, ...fieldsStyleConfig }}
      button={{ ...accountButton, title: tr.string(actions.submit.actionBtn) }}
    />
  );
}
