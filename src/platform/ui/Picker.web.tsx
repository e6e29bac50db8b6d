import type { PickerItemProps, PickerProps } from '@react-native-picker/picker';
import type { ChangeEvent } from 'react';
import createElement from 'react-native-web/dist/exports/createElement';

const Item = <Value,>({ label, value }: PickerItemProps<Value>) =>
  createElement('option', { value, label, children: label });

/** Replaces the package's picker, which would load the whole react-native-web library at each start. */
export function Picker<Value>({ selectedValue, onValueChange, mode: _onAndroid, ...props }: PickerProps<Value>) {
  return createElement('select', {
    ...props,
    value: selectedValue,
    onChange: ({ target }: ChangeEvent<HTMLSelectElement>) =>
      onValueChange?.(target.value as Value, target.selectedIndex),
  });
}
Picker.Item = Item;
