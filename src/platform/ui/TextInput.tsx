import { TextInput as BaseTextInput, Platform } from 'react-native';
import type { TextInputProps } from './textInputProps';

/** The kit would ask Android for the state where the street belongs, and for the town in the line below it. */
const androidHints: Readonly<Partial<Record<string, TextInputProps['autoComplete']>>> = {
  'address-line1': 'street-address',
  'address-line2': 'postal-address-extended',
};

/** An iPhone goes by the type of the content alone, and would offer its owner's data where nothing is to be filled in. */
export const TextInput = ({ textContentType, autoComplete, ...props }: TextInputProps) => (
  <BaseTextInput
    {...props}
    autoComplete={(Platform.OS === 'android' && androidHints[autoComplete ?? '']) || autoComplete}
    textContentType={autoComplete === 'off' ? 'none' : textContentType}
  />
);
