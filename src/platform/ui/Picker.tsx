import { type PickerProps, Picker as PlainPicker } from '@react-native-picker/picker';

/** The package's own knows a label on phones by its older name only. */
export function Picker<Value>({ 'aria-label': label, ...props }: PickerProps<Value>) {
  return <PlainPicker accessibilityLabel={label} {...props} />;
}
Picker.Item = PlainPicker.Item;
