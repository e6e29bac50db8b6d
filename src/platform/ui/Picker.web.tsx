import type { PickerItemProps, PickerProps } from '@react-native-picker/picker';
import type { ChangeEvent } from 'react';
import createElement from 'react-native-web/dist/exports/createElement';

const Item = <Value,>({ label, value }: PickerItemProps<Value>) =>
  createElement('option', { value, label, children: label });

/** The package's own loads everything that the browser's kit has, at each start. */
export function Picker<Value>({ selectedValue, onValueChange, mode: _onAndroid, ...props }: PickerProps<Value>) {
  return createElement('select', {
    ...props,
    value: selectedValue,
    onChange: ({ target }: ChangeEvent<HTMLSelectElement>) =>
      onValueChange?.(target.value as Value, target.selectedIndex),
  });
}
Picker.Item = Item;
