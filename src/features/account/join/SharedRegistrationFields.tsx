import { normaliseIndianPhone } from '@/commerce/phones';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { palette, typography } from '@/design/theme';
import { isVke } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { type FormHandle, getBirthdayLabel, TextInputField, textContentPresets } from '@/ui/forms';

const testIds = automation.id.CreateAccountScreen;
const { Form } = trKeys;

type Props = {
  formik: FormHandle & { submitForm: () => unknown };
  /** Explains why the form asks for the birthday. */
  callout?: string;
  isBirthdayRequired?: boolean;
  /** Asks for day, month and year instead of month and year. */
  hasFullBirthday?: boolean;
  withPhone?: boolean;
};

/** The registration fields that all editions share. */
export function SharedRegistrationFields({ formik, callout, withPhone, ...birthday }: Props) {
  const tr = useTr();
  const required = (label: string) => `${label}*`;
  const lastName = tr.string(Form.LAST_NAME);
  const hasBirthday = !useAppSelector(isGoldLoopGlobal);
  return (
    <>
      <TextInputField
        formik={formik}
        fieldName="firstName"
        {...textContentPresets.firstName}
        label={required(tr.string(Form.FIRST_NAME))}
        automationId={testIds.FirstNameInput}
      />
      <TextInputField
        formik={formik}
        fieldName="lastName"
        {...textContentPresets.lastName}
        label={isVke ? required(lastName) : lastName}
        automationId={testIds.LastNameInput}
      />
      {withPhone && (
        <TextInputField
          formik={formik}
          fieldName="phone"
          {...textContentPresets.phone}
          updateValue={normaliseIndianPhone}
          prefixText={tr.string(Form.PHONE_NUMBER_PREFIX)}
          label={required(tr.string(Form.PHONE_NUMBER))}
          automationId={testIds.PhoneInput}
        />
      )}
      <TextInputField
        formik={formik}
        fieldName="username"
        {...textContentPresets.email}
        label={required(tr.string(Form.EMAIL))}
        automationId={testIds.UserNameInput}
      />
      <TextInputField
        formik={formik}
        fieldName="newPassword"
        passwordMode
        newPasswordMode
        returnKeyType="go"
        {...(!hasBirthday && { onSubmitEditing: formik.submitForm })}
        label={required(tr.string(Form.PASSWORD))}
        automationId={testIds.PasswordInput}
      />
      {hasBirthday && (
        <>
          {Boolean(callout) && <Text style={styles.callout}>{callout}</Text>}
          <BirthdayField formik={formik} {...birthday} />
        </>
      )}
    </>
  );
}

function BirthdayField({ formik, isBirthdayRequired = false, hasFullBirthday = isBirthdayRequired }: Props) {
  const tr = useTr();
  const format = hasFullBirthday ? 'dd/mm/yyyy' : 'mm/yyyy';
  const star = isBirthdayRequired ? '*' : '';
  const name = tr.string(Form.BIRTHDAY);
  return (
    <TextInputField
      formik={formik}
      fieldName="birthday"
      {...textContentPresets.birthday}
      format={format}
      label={getBirthdayLabel(tr, format) + star}
      accessibilityLabel={name + star}
      returnKeyType="join"
      onSubmitEditing={formik.submitForm}
      automationId={testIds.BirthdayInput}
    />
  );
}

const styles = StyleSheet.create({ callout: { ...typography.meta, color: palette.grey, marginTop: 16 } });
