import { normaliseIndianPhone } from '@/commerce/phones';
import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { TextInputField, textContentPresets } from '@/ui/forms';
import { BirthdayField, EmailField, PersonalInfoForm } from './PersonalInfoForm';
import { indianPersonalInfo } from './personalInfoByEdition';
import { type ScreenProps, usePersonalInfo } from './usePersonalInfo';

const { Form } = trKeys;

/** In India, members can enter their phone number and birthday only once. */
export function PersonalInfoMERAKContainer(screen: ScreenProps) {
  const tr = useTr();
  const formik = usePersonalInfo(screen, indianPersonalInfo);
  const hasPhone = useAppSelector(({ user }) => Boolean(user.data.phone));
  const hasBirthday = useAppSelector(({ user }) => Boolean(user.data.dob));
  return (
    <PersonalInfoForm formik={formik} marksRequired>
      <TextInputField
        formik={formik}
        fieldName="phone"
        {...textContentPresets.phone}
        updateValue={normaliseIndianPhone}
        prefixText={tr.string(Form.PHONE_NUMBER_PREFIX)}
        editable={!hasPhone}
        label={tr.string(Form.PHONE_NUMBER)}
        automationId={automation.id.PersonalInformationScreen.PhoneNumberInput}
      />
      <EmailField formik={formik} fieldName="uid" editable={false} />
      <BirthdayField formik={formik} fieldName="dob" format="dd/mm/yyyy" editable={!hasBirthday} />
    </PersonalInfoForm>
  );
}
