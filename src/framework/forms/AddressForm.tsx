import merge from 'lodash/merge';
import pickBy from 'lodash/pickBy';
import { textContentPresets } from '@/commerce/fieldHints';
import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from '@/platform/ui';
import { BaseForm } from './BaseForm';
import type { FieldOptions, FormProps } from './Form';
import type { FieldStyles } from './FormField';
import { createEmailFieldKind, type FieldKind, fieldKinds } from './fieldKinds';
import type { OnSubmit } from './useSubmit';

type Props = Pick<FormProps, 'fieldsOptions' | 'fieldsStyleConfig' | 'labelPosition' | 'value'> & {
  onSubmit?: OnSubmit;
  /** Adds fields to the standard ones. The value `false` removes a standard field. */
  fieldsTypes?: Record<string, FieldKind | false | null | undefined>;
  checkboxStyleConfig?: FieldStyles;
  style?: StyleProp<ViewStyle>;
  submitButtonStyle?: StyleProp<ViewStyle>;
  submitTextStyle?: StyleProp<TextStyle>;
  submitText?: string;
};

const isFieldKind = (kind: FieldKind | false | null | undefined): kind is FieldKind => Boolean(kind);

const { text, optionalText, number, checkbox } = fieldKinds;
const standardFields: Record<string, FieldKind> = {
  firstName: text,
  lastName: text,
  address1: text,
  address2: optionalText,
  isPoBox: checkbox,
  city: text,
  postalCode: number,
  stateCode: text,
  phone: number,
  email: createEmailFieldKind(),
};
const texts = translationKeys.keel.addressForm;

export function AddressForm({ fieldsTypes, fieldsOptions, fieldsStyleConfig, ...props }: Props) {
  const {
    checkboxStyleConfig = checkboxBeforeLabelStyles,
    submitButtonStyle,
    submitTextStyle,
    submitText,
    ...form
  } = props;
  const tr = useTr();
  const digits = { keyboardType: 'number-pad', autoCorrect: false } as const;
  const options: Record<string, FieldOptions> = {
    firstName: {
      ...textContentPresets.firstName,
      placeholder: tr.string(texts.firstName),
      error: tr.string(texts.firstNameError),
    },
    lastName: {
      ...textContentPresets.lastName,
      placeholder: tr.string(texts.lastName),
      error: tr.string(texts.lastNameError),
    },
    address1: {
      ...textContentPresets.address,
      placeholder: tr.string(texts.address1),
      error: tr.string(texts.address1Error),
    },
    address2: { ...textContentPresets.address2, placeholder: tr.string(texts.address2) },
    isPoBox: { label: tr.string(texts.poBox), stylesheet: checkboxStyleConfig },
    city: { placeholder: tr.string(texts.city), error: tr.string(texts.cityError) },
    postalCode: {
      ...textContentPresets.zip,
      ...digits,
      placeholder: tr.string(texts.postal),
      error: tr.string(texts.postalError),
    },
    stateCode: {
      ...textContentPresets.state,
      placeholder: tr.string(texts.state),
      error: tr.string(texts.stateError),
    },
    phone: {
      ...textContentPresets.phone,
      ...digits,
      autoCapitalize: 'none',
      // Autofill may insert brackets and spaces, so only digits and "+" are kept.
      updateValue: (text) => text.replace(/[^\d+]/g, ''),
      placeholder: tr.string(texts.phone),
      error: tr.string(texts.phoneError),
    },
    email: {
      ...textContentPresets.email,
      placeholder: tr.string(texts.email),
      error: tr.string(texts.emailError),
    },
  };
  return (
    <BaseForm
      {...form}
      name="AddressForm"
      fieldsTypes={pickBy({ ...standardFields, ...fieldsTypes }, isFieldKind)}
      fieldsOptions={merge({}, options, fieldsOptions)}
      fieldsStyleConfig={{ textbox: { normal: styles.textbox, error: styles.textbox }, ...fieldsStyleConfig }}
      button={{
        title: submitText ?? tr.string(texts.submit),
        color: 'surface',
        style: [styles.submit, submitButtonStyle],
        titleStyle: submitTextStyle,
      }}
    />
  );
}

const styles = StyleSheet.create({
  textbox: { borderRadius: 0, fontSize: 14 },
  submit: { flex: 1, padding: 10, backgroundColor: '#EEE' },
  row: { flexDirection: 'row-reverse', alignItems: 'center', gap: 0 },
  label: { flex: 1, marginLeft: 10, fontSize: 14 },
});

const checkboxBeforeLabelStyles: FieldStyles = {
  fieldRow: styles.row,
  controlLabel: { normal: styles.label, error: styles.label },
};
