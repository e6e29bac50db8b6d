import { TextInput as BaseTextInput } from 'react-native';
import type { TextInputProps } from './textInputProps';

/** An iPhone goes by the type of the content alone, and would offer its owner's data where nothing is to be filled in. */
export const TextInput = ({ textContentType, ...props }: TextInputProps) => (
  <BaseTextInput {...props} textContentType={props.autoComplete === 'off' ? 'none' : textContentType} />
);
