export { HorizontalPicker, type PickerChoice } from './HorizontalPicker';
export { HorizontalPickerStyles, PickerItem } from './PickerItem';
