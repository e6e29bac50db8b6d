export { CheckboxField } from './CheckboxField';
export { CustomPicker, type CustomPickerProps, type PickerMode } from './CustomPicker';
export { DefaultFieldTemplate, type FieldFrame, FormikFieldStyles, trackFormikError } from './DefaultFieldTemplate';
export { FormWrapper } from './FormWrapper';
export { ItemPicker, type ItemPickerProps, ItemPickerStyles } from './ItemPicker';
export { spokenLabel } from './LabelledInput';
export { FormNavContext, type FormNavigation } from './navigation';
export { PasswordInputWithToggle } from './PasswordInputWithToggle';
export { PickerField } from './PickerField';
export {
  defineSchema,
  initialValidation,
  regexSchemaPresets,
  textContentPresets,
} from './presets';
export { SubmitButton } from './SubmitButton';
export { showPickerKeyboard } from './showPickerKeyboard';
export { TextInputField, TextInputFieldBase } from './TextInputField';
export { DropdownItem, TextInputWithDropdown } from './TextInputWithDropdown';
export { TextInputWithLabel, type TextInputWithLabelProps } from './TextInputWithLabel';
export { type FieldProps, type FieldState, type FormHandle, stateOf } from './types';
export { useForm } from './useForm';
export { withFieldWrapper } from './withFieldWrapper';
