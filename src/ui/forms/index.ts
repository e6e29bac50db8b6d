export { textContentPresets } from '@/commerce/fieldHints';
export { getBirthdayLabel } from './birthdayLabel';
export { CheckboxField } from './CheckboxField';
export { DefaultFieldTemplate } from './DefaultFieldTemplate';
export { FormWrapper } from './FormWrapper';
export { ItemPicker, ItemPickerStyles } from './ItemPicker';
export { FormNavContext, type FormNavigation } from './navigation';
export { PickerField } from './PickerField';
export {
  defineSchema,
  initialValidation,
  regexSchemaPresets,
} from './presets';
export { SubmitButton } from './SubmitButton';
export { TextInputField } from './TextInputField';
export { DropdownItem, TextInputWithDropdown } from './TextInputWithDropdown';
export { TextInputWithLabel, type TextInputWithLabelProps } from './TextInputWithLabel';
export { type FieldProps, type FormHandle, getFieldState } from './types';
export { useForm } from './useForm';
export { useReturnKey } from './useReturnKey';
export { withFieldWrapper } from './withFieldWrapper';
