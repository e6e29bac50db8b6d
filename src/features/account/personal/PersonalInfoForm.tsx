import type { ReactNode } from 'react';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { ErrorLabel } from '@/ui/controls';
import {
  type FormHandle,
  FormWrapper,
  getBirthdayLabel,
  SubmitButton,
  TextInputField,
  textContentPresets,
} from '@/ui/forms';
import { getFormError } from '../form/getFormError';

const testIds = automation.id.PersonalInformationScreen;
const { ChangePassword, Form } = trKeys;

type Formik = FormHandle & { isValid: boolean; submitForm: () => unknown };

type FormProps = {
  formik: Formik;
  marksRequired?: boolean;
  /** If false, the save button always looks active. By default, it looks inactive while the form is invalid. */
  saveDisabled?: false;
  children: ReactNode;
};

/** The fields for the name, the edition's own fields in `children`, and the save button. */
export function PersonalInfoForm({ formik, marksRequired = false, saveDisabled, children }: FormProps) {
  const tr = useTr();
  return (
    <FormWrapper formik={formik} inputAccessoryViewID="PersonalInfo" contentContainerStyle={styles.content}>
      <ErrorLabel error={getFormError(formik.status)} />
      <TextInputField
        formik={formik}
        fieldName="firstName"
        {...textContentPresets.firstName}
        label={tr.string(Form.FIRST_NAME) + (marksRequired ? '*' : '')}
        automationId={testIds.FirstNameInput}
      />
      <TextInputField
        formik={formik}
        fieldName="lastName"
        {...textContentPresets.lastName}
        label={tr.string(Form.LAST_NAME)}
        automationId={testIds.LastNameInput}
      />
      {children}
      <View style={styles.room} />
      <SubmitButton
        formik={formik}
        title={tr.string(ChangePassword.SAVE)}
        automationId={testIds.SaveButton}
        disabled={saveDisabled}
        style={styles.save}
      />
    </FormWrapper>
  );
}

type FieldProps = { formik: Formik; fieldName: string };

export function EmailField({ editable, ...field }: FieldProps & { editable?: boolean }) {
  const tr = useTr();
  return (
    <TextInputField
      {...field}
      {...textContentPresets.email}
      editable={editable}
      label={tr.string(Form.EMAIL)}
      automationId={testIds.EmailInput}
    />
  );
}

export function BirthdayField({ format, ...field }: FieldProps & { format: string; editable: boolean }) {
  const tr = useTr();
  const name = tr.string(Form.BIRTHDAY);
  return (
    <TextInputField
      {...field}
      {...textContentPresets.birthday}
      format={format}
      label={getBirthdayLabel(tr, format)}
      accessibilityLabel={name}
      returnKeyType="join"
      onSubmitEditing={field.formik.submitForm}
    />
  );
}

export const Explanation = ({ text }: { text: string }) => <Text style={styles.explanation}>{text}</Text>;

const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingTop: 24 },
  explanation: { ...typography.meta, marginTop: 30, marginBottom: 8 },
  room: { flexGrow: 1, minHeight: 24 },
  save: { marginBottom: 36 },
});
