import { normalisePhone } from '@/commerce/phones';
import { isLoyaltyEnabled } from '@/core/appType';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CheckboxPreset } from '@/ui/controls';
import { CheckboxField, TextInputField, textContentPresets } from '@/ui/forms';
import { EmailField, Explanation, PersonalInfoForm } from './PersonalInfoForm';
import { europeanPersonalInfo } from './personalInfoByEdition';
import { type ScreenProps, usePersonalInfo } from './usePersonalInfo';

const testIds = automation.id.PersonalInformationScreen;
const { Form, PersonalInformation } = trKeys;

export function PersonalInfoVKEContainer(screen: ScreenProps) {
  const tr = useTr();
  const formik = usePersonalInfo(screen, europeanPersonalInfo);
  const hasProgramme = useAppSelector(isLoyaltyEnabled);
  const student = { formik, fieldName: 'student', inline: true, chekboxLayoutPreset: CheckboxPreset.circle };
  return (
    <PersonalInfoForm formik={formik} saveDisabled={false}>
      <EmailField formik={formik} fieldName="email" editable={false} />
      {hasProgramme && (
        <>
          <TextInputField
            formik={formik}
            fieldName="phoneNumber"
            {...textContentPresets.phone}
            updateValue={normalisePhone}
            label={tr.string(Form.PHONE_NUMBER)}
            automationId={testIds.PhoneNumberInput}
          />
          <Explanation text={tr.string(PersonalInformation.ARE_YOU_STUDENT_DESCRIPTION)} />
          <View style={styles.answers}>
            <CheckboxField
              {...student}
              label={tr.string(PersonalInformation.YES)}
              automationId={testIds.StudentYesCheckBox}
            />
            <CheckboxField
              {...student}
              revertFieldValue
              label={tr.string(PersonalInformation.NO)}
              automationId={testIds.StudentNoCheckBox}
            />
          </View>
          {formik.values.student && (
            <TextInputField
              formik={formik}
              fieldName="graduationYear"
              {...textContentPresets.graduationYear}
              format="yyyy"
              label={tr.string(Form.GRADUATION_YEAR)}
              automationId={testIds.GraduationYearInput}
            />
          )}
        </>
      )}
    </PersonalInfoForm>
  );
}

const styles = StyleSheet.create({ answers: { flexDirection: 'row', gap: 24 } });
