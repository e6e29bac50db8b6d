import { type TextKey, useTr } from '@/i18n';
import { type FormHandle, TextInputField } from '@/ui/forms';

type FieldPair<Value> = { first: Value; again: Value };
type Props = {
  formik: FormHandle & { submitForm: () => unknown };
  labels: FieldPair<TextKey>;
  automationIds?: FieldPair<string>;
};

/** Two fields for the new password: one to choose it, and one to repeat it. */
export function NewPasswordFields({ formik, labels, automationIds }: Props) {
  const tr = useTr();
  return (
    <>
      <TextInputField
        formik={formik}
        fieldName="newPassword"
        passwordMode
        newPasswordMode
        label={tr.string(labels.first)}
        automationId={automationIds?.first}
      />
      <TextInputField
        formik={formik}
        fieldName="confirmedNewPassword"
        passwordMode
        autoComplete="new-password"
        textContentType="newPassword"
        returnKeyType="go"
        onSubmitEditing={formik.submitForm}
        label={tr.string(labels.again)}
        automationId={automationIds?.again}
      />
    </>
  );
}
