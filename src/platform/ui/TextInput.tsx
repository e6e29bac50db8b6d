import { TextInput as BaseTextInput, Platform } from 'react-native';
import type { TextInputProps } from './textInputProps';

/** Without these hints, Android would fill in the state as the street, and the town as the second address line. */
const androidHints: Readonly<Partial<Record<string, TextInputProps['autoComplete']>>> = {
  'address-line1': 'street-address',
  'address-line2': 'postal-address-extended',
};

const hasNoLetters = (keyboardType = '') => /pad$|^numeric$/.test(keyboardType);

/**
 * iPhones use only `textContentType`, so it must be "none" where nothing should be filled in. `inputAccessoryViewID` is
 * not passed on: an iPhone would reload its keyboard after every letter and switch from digits back to letters.
 * Instead, `KeyboardBar` draws the bar above the keyboard. Inputs for digits that have this bar get no `returnKeyType`:
 * their keyboard has no return key, so React Native would add a second bar with one.
 */
export const TextInput = ({
  textContentType,
  autoComplete,
  inputAccessoryViewID,
  returnKeyType,
  ...props
}: TextInputProps) => (
  <BaseTextInput
    {...props}
    autoComplete={(Platform.OS === 'android' && androidHints[autoComplete ?? '']) || autoComplete}
    returnKeyType={
      Platform.OS === 'ios' && inputAccessoryViewID && hasNoLetters(props.keyboardType) ? undefined : returnKeyType
    }
    textContentType={autoComplete === 'off' ? 'none' : textContentType}
  />
);
