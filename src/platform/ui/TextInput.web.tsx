import { TextInput as BaseTextInput } from 'react-native';
import { inputFocused, inputLeft } from './keyboard.web';
import type { TextInputProps } from './textInputProps';

/** The browser's input tells neither the end of editing nor of a keyboard. */
export function TextInput({ onFocus, onBlur, onEndEditing, private: isPrivate, ...props }: TextInputProps) {
  return (
    <BaseTextInput
      {...props}
      onFocus={(event) => {
        inputFocused(props.inputAccessoryViewID);
        onFocus?.(event);
      }}
      // Submitting ends in a blur as well, unless the input is to stay open.
      onBlur={(event) => {
        inputLeft();
        const { value } = event.target as unknown as HTMLInputElement;
        onEndEditing?.({ ...event, nativeEvent: { target: 0, eventCount: 0, text: value } });
        onBlur?.(event);
      }}
    />
  );
}
