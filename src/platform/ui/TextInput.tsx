import { TextInput as BaseTextInput, Platform } from 'react-native';
import type { TextInputProps } from './textInputProps';

/** The kit would ask Android for the state where the street belongs, and for the town in the line below it. */
const androidHints: Readonly<Partial<Record<string, TextInputProps['autoComplete']>>> = {
  'address-line1': 'street-address',
  'address-line2': 'postal-address-extended',
};

const hasNoLetters = (keyboardType = '') => /pad$|^numeric$/.test(keyboardType);

/**
 * An iPhone goes by the type of the content alone, and would offer its owner's data where nothing is to be filled in.
 *
 * The kit must not hear of the bar, which `KeyboardBar` draws: an iPhone would load its keyboard anew with every letter,
 * and go back from digits to letters each time. Nor of a return key where there are only digits: those have none, and
 * the kit would add a bar of its own for it.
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
