import type { ComponentType } from 'react';
import { normaliseTypography } from '@/commerce/text';
import { useTr } from '@/i18n';
import { View } from '@/platform/ui';
import { type FormHandle, TextInputField, textContentPresets } from '@/ui/forms';
import { CheckoutStyles as styles } from '@/ui/styles';
import { type Field, getFieldLabel, groupIntoLines } from '../model/fields';
import { AddressSuggestionField } from './AddressSuggestionField';
import { PostalCodeField } from './PostalCodeField';
import { StateField } from './StateField';

/** The props of an input that is not a plain text field. It may also set other fields of the form. */
export type SpecialFieldProps = {
  fieldName: string;
  formik: FormHandle;
  label: string;
  automationId?: string;
};

const specialFields: Record<NonNullable<Field['input']>, ComponentType<SpecialFieldProps>> = {
  suggestions: AddressSuggestionField,
  state: StateField,
  pinCode: PostalCodeField,
};

function FormInput({ field, formik }: { field: Field; formik: FormHandle }) {
  const tr = useTr();
  const { name, preset, input, prefix, normalise, automationId } = field;
  const shared = { fieldName: name, formik, label: getFieldLabel(field, tr), automationId };
  const Special = input && specialFields[input];
  if (Special) return <Special {...shared} />;
  const usual = textContentPresets[preset];
  const take = normalise ?? ('updateValue' in usual ? usual.updateValue : String);
  return (
    <TextInputField
      {...usual}
      {...shared}
      prefixText={prefix && tr.string(prefix)}
      updateValue={(typed) => take(normaliseTypography(typed))}
    />
  );
}

/**
 * Draws a list of fields inside a `FormWrapper`. Give the same list to `createFieldSchema` for the rules of the form.
 */
export const FormFields = ({ fields, formik }: { fields: readonly Field[]; formik: FormHandle }) =>
  groupIntoLines(fields).map(([left, right]) => {
    if (!left) return null;
    if (!right) return <FormInput key={left.name} field={left} formik={formik} />;
    return (
      <View key={left.name} style={styles.twoColumns}>
        <View style={styles.twoColumnsLeft}>
          <FormInput field={left} formik={formik} />
        </View>
        <View style={styles.twoColumnsRight}>
          <FormInput field={right} formik={formik} />
        </View>
      </View>
    );
  });
