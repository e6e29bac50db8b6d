import { TextInput as BaseTextInput } from 'react-native';
import { inputFocused, inputLeft } from './keyboard.web';
import type { TextInputProps } from './textInputProps';

/**
 * A text that is arranged anew while somebody writes in its middle would send the browser to its end. What was typed
 * stays before the caret; what is deleted leaves it where it is, also when a blank comes back.
 */
function keepPlace({ target: input, nativeEvent }: { target: HTMLInputElement; nativeEvent: InputEvent }) {
  const { value, selectionEnd } = input;
  if (selectionEnd === null || selectionEnd === value.length) return;
  const isDeletion = nativeEvent.inputType?.startsWith('delete');
  queueMicrotask(() => {
    if (input.value === value) return;
    const place = isDeletion ? selectionEnd : selectionEnd + input.value.length - value.length;
    input.setSelectionRange(place, place);
  });
}

/** The browser's input tells neither the end of editing nor of a keyboard. */
export function TextInput({ onChange, onFocus, onBlur, onEndEditing, private: isPrivate, ...props }: TextInputProps) {
  return (
    <BaseTextInput
      {...props}
      onChange={(event) => {
        keepPlace(event as unknown as Parameters<typeof keepPlace>[0]);
        onChange?.(event);
      }}
      onFocus={(event) => {
        inputFocused();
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
