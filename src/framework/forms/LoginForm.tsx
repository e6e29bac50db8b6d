import { textContentPresets } from '@/commerce/fieldHints';
import { translationKeys, useTr } from '@/i18n';
import type { StyleProp, ViewStyle } from '@/platform/ui';
import type { AccountFormProps } from './account';
import { BaseForm } from './BaseForm';
import type { FormLabelPosition } from './FormLabelPosition';
import { createEmailFieldKind, fieldKinds } from './fieldKinds';

type Props = AccountFormProps & {
  style?: StyleProp<ViewStyle>;
  submitText?: string;
  submitButtonStyle?: StyleProp<ViewStyle>;
  labelPosition?: FormLabelPosition;
};

const texts = translationKeys.keel.loginForm;

export function LoginForm({ fieldsOptions, submitText, submitButtonStyle, ...props }: Props) {
  const tr = useTr();
  const [email, password] = [tr.string(texts.email), tr.string(texts.password)];
  return (
    <BaseForm
      {...props}
      name="LoginForm"
      fieldsTypes={{
        emailAddress: createEmailFieldKind((address) =>
          address ? `${address}${tr.string(texts.emailNotValid)}` : tr.string(texts.emailReq),
        ),
        password: fieldKinds.password,
      }}
      fieldsOptions={{
        emailAddress: {
          ...textContentPresets.email,
          label: email,
          placeholder: email,
          error: tr.string(texts.emailError),
        },
        password: {
          ...textContentPresets.password,
          label: password,
          placeholder: password,
          error: tr.string(texts.passwordError),
        },
        ...fieldsOptions,
      }}
      button={{ title: submitText ?? tr.string(texts.submit), style: submitButtonStyle }}
    />
  );
}
