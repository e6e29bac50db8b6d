import { type PickerProps, Picker as PlainPicker } from '@react-native-picker/picker';

/** On phones, the package's picker ignores `aria-label` and needs the older `accessibilityLabel`. */
export function Picker<Value>({ 'aria-label': label, ...props }: PickerProps<Value>) {
  return <PlainPicker accessibilityLabel={label} {...props} />;
}
Picker.Item = PlainPicker.Item;
