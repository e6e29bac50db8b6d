import { trKeys, useTr } from '@/i18n';
import { View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { PickerField, TextInputField, textContentPresets } from '@/ui/forms';
import { type ReviewForm, YesOrNo } from './choices';
import { reviewFields } from './review';

const ids = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

const pickers = [
  { fieldName: 'age', label: texts.AGE, automationId: ids.AgePicker },
  { fieldName: 'height', label: texts.HEIGHT, automationId: ids.HeightPicker },
  { fieldName: 'weight', label: texts.WEIGHT, automationId: ids.WeightPicker },
  { fieldName: 'bodyType', label: texts.BODY_TYPE, automationId: ids.BodyTypePicker },
] as const;

/** The form fields about the reviewer. Most of them are optional. */
export function Reviewer({ formik }: { formik: ReviewForm }) {
  const tr = useTr();
  const options = reviewFields(tr);
  return (
    <View>
      <TextInputField
        formik={formik}
        fieldName="name"
        label={tr.string(texts.NAME)}
        autoCorrect={false}
        automationId={ids.NameInput}
      />
      <TextInputField
        formik={formik}
        fieldName="location"
        label={tr.string(texts.LOCATION)}
        autoCorrect={false}
        automationId={ids.LocationInput}
      />
      <TextInputField
        {...textContentPresets.email}
        formik={formik}
        fieldName="email"
        label={tr.string(texts.EMAIL)}
        automationId={ids.EmailInput}
      />
      {pickers.map(({ fieldName, label, automationId }) => (
        <PickerField
          key={fieldName}
          formik={formik}
          fieldName={fieldName}
          label={tr.string(label)}
          fieldTitle={tr.string(label)}
          items={options[fieldName].map(({ value }) => value)}
          keyExtractor={String}
          valueExtractor={String}
          labelExtractor={(chosen) => options[fieldName].find(({ value }) => value === chosen)?.label ?? ''}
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
        automationId={ids.SizeUsualInput}
      />
      <TextInputField
        formik={formik}
        fieldName="sizePurchased"
        label={tr.string(texts.SIZE_PURCHASED)}
        automationId={ids.SizePurchasedInput}
      />
      <YesOrNo
        formik={formik}
        fieldName="employee"
        question={tr.string(texts.ARE_YOU_VELLS)}
        testID={ids.AreYouVells}
      />
    </View>
  );
}
