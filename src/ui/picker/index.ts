export { HorizontalPicker } from './HorizontalPicker';
export { PickerItem } from './PickerItem';
