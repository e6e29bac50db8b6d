import { TextInput as BaseTextInput } from 'react-native';
import { reportKeyboardClosed, reportKeyboardOpened } from './keyboard.web';
import type { TextInputProps } from './textInputProps';

/**
 * Keeps the caret in its place if the text is formatted while the shopper types in the middle of it. Browsers would
 * move the caret to the end. After typing, the caret stays behind the typed text. After deleting, it stays where it is,
 * even if formatting adds a deleted space again.
 */
function keepCaretPosition({ target: input, nativeEvent }: { target: HTMLInputElement; nativeEvent: InputEvent }) {
  const { value, selectionEnd } = input;
  if (selectionEnd === null || selectionEnd === value.length) return;
  const isDeletion = nativeEvent.inputType?.startsWith('delete');
  queueMicrotask(() => {
    if (input.value === value) return;
    const place = isDeletion ? selectionEnd : selectionEnd + input.value.length - value.length;
    input.setSelectionRange(place, place);
  });
}

/** Adds what inputs in browsers lack: the event `onEndEditing`, and the simulated keyboard. */
export function TextInput({ onChange, onFocus, onBlur, onEndEditing, private: isPrivate, ...props }: TextInputProps) {
  return (
    <BaseTextInput
      {...props}
      onChange={(event) => {
        keepCaretPosition(event as unknown as Parameters<typeof keepCaretPosition>[0]);
        onChange?.(event);
      }}
      onFocus={(event) => {
        reportKeyboardOpened();
        onFocus?.(event);
      }}
      // Submitting also removes the focus, so `onEndEditing` is called after a submission, too.
      onBlur={(event) => {
        reportKeyboardClosed();
        const { value } = event.target as unknown as HTMLInputElement;
        onEndEditing?.({ ...event, nativeEvent: { target: 0, eventCount: 0, text: value } });
        onBlur?.(event);
      }}
    />
  );
}
