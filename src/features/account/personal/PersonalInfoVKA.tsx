import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { BirthdayField, EmailField, Explanation, PersonalInfoForm } from './PersonalInfoForm';
import { americanPersonalInfo } from './personalInfoByEdition';
import { type ScreenProps, usePersonalInfo } from './usePersonalInfo';

export function PersonalInfoVKAContainer(screen: ScreenProps) {
  const tr = useTr();
  const formik = usePersonalInfo(screen, americanPersonalInfo);
  const hasBirthday = useAppSelector(({ user }) => Boolean(user.data.preferences?.birth_date?.month));
  return (
    <PersonalInfoForm formik={formik}>
      <EmailField formik={formik} fieldName="newUid" />
      <Explanation text={tr.string(trKeys.PersonalInformation.BIRTHDAY_DESCRIPTION)} />
      <BirthdayField formik={formik} fieldName="birthDate" format="mm/yyyy" editable={!hasBirthday} />
    </PersonalInfoForm>
  );
}
