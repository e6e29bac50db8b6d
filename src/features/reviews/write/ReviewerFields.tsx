import { trKeys, useTr } from '@/i18n';
import { View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { PickerField, TextInputField, textContentPresets } from '@/ui/forms';
import { type ReviewForm, YesNoQuestion } from './choices';
import { reviewFields } from './review';

const testIds = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

const pickerFields = [
  { fieldName: 'age', label: texts.AGE, automationId: testIds.AgePicker },
  { fieldName: 'height', label: texts.HEIGHT, automationId: testIds.HeightPicker },
  { fieldName: 'weight', label: texts.WEIGHT, automationId: testIds.WeightPicker },
  { fieldName: 'bodyType', label: texts.BODY_TYPE, automationId: testIds.BodyTypePicker },
] as const;

/** The form fields about the reviewer. Most of them are optional. */
export function ReviewerFields({ formik }: { formik: ReviewForm }) {
  const tr = useTr();
  const options = reviewFields(tr);
  return (
    <View>
      <TextInputField
        formik={formik}
        fieldName="name"
        label={tr.string(texts.NAME)}
        autoCorrect={false}
        automationId={testIds.NameInput}
      />
      <TextInputField
        formik={formik}
        fieldName="location"
        label={tr.string(texts.LOCATION)}
        autoCorrect={false}
        automationId={testIds.LocationInput}
      />
      <TextInputField
        {...textContentPresets.email}
        formik={formik}
        fieldName="email"
        label={tr.string(texts.EMAIL)}
        automationId={testIds.EmailInput}
      />
      {pickerFields.map(({ fieldName, label, automationId }) => (
        <PickerField
          key={fieldName}
          formik={formik}
          fieldName={fieldName}
          label={tr.string(label)}
          fieldTitle={tr.string(label)}
          items={options[fieldName].map(({ value }) => value)}
          keyExtractor={String}
          valueExtractor={String}
          labelExtractor={(item) => options[fieldName].find(({ value }) => value === item)?.label ?? ''}
          mode="dialog"
          showPickerAsKeyboard
          withKeyboardOptions
          automationId={automationId}
        />
      ))}
      <TextInputField
        formik={formik}
        fieldName="sizeUsually"
        label={tr.string(texts.SIZE_USUALLY)}
        automationId={testIds.SizeUsualInput}
      />
      <TextInputField
        formik={formik}
        fieldName="sizePurchased"
        label={tr.string(texts.SIZE_PURCHASED)}
        automationId={testIds.SizePurchasedInput}
      />
      <YesNoQuestion
        formik={formik}
        fieldName="employee"
        question={tr.string(texts.ARE_YOU_VELLS)}
        testID={testIds.AreYouVells}
      />
    </View>
  );
}
