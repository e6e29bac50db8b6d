import { DefaultFieldTemplate, type FieldFrameProps } from './DefaultFieldTemplate';
import { ItemPicker, type ItemPickerProps } from './ItemPicker';
import { type FieldProps, getFieldState } from './types';
import { withFieldWrapper } from './withFieldWrapper';

type Props<Item> = Omit<
  ItemPickerProps<Item>,
  'selectedItem' | 'onItemChange' | 'errorMode' | 'withOptions' | 'optionTitle'
> &
  FieldProps &
  FieldFrameProps & {
    /** Title of the bar above the picker. */
    fieldTitle?: string;
    withKeyboardOptions?: boolean;
    /** Called after the form has stored the choice. */
    onChangePicker?(item: Item | ''): void;
  };

function PickerFieldBase<Item>({
  fieldName,
  formik,
  fieldTitle,
  withKeyboardOptions,
  onChangePicker,
  fieldStyle,
  instruction,
  instructionStyle,
  updateOnOtherFieldsChange: _isForTheWrapper,
  ...picker
}: Props<Item>) {
  const { value, error, touched } = getFieldState(formik, fieldName);
  return (
    <DefaultFieldTemplate {...{ error, touched, instruction, instructionStyle, fieldStyle }}>
      <ItemPicker
        {...picker}
        selectedItem={value as Item | undefined}
        errorMode={touched && error !== undefined}
        withOptions={withKeyboardOptions}
        optionTitle={fieldTitle}
        onItemChange={(item) => {
          // The last `false` skips the validation, which would check the old value. `setFieldValue` then validates the
          // new one.
          formik.setFieldTouched(fieldName, true, false);
          formik.setFieldValue(fieldName, item);
          onChangePicker?.(item);
        }}
      />
    </DefaultFieldTemplate>
  );
}

/** A form field in which the shopper selects one item of a list. */
export const PickerField = withFieldWrapper(PickerFieldBase, { forceBlurPreviousField: true }) as <Item>(
  props: Props<Item>,
) => React.ReactNode;
