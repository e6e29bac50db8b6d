import { useState } from 'react';
import type { TextInputProps } from './textInputProps';

const removeSeparators = (text: string) => text.replace(/[\W_]/g, '');
const countSeparators = (text: string) => text.length - removeSeparators(text).length;

/** Returns true if the longer text has one additional character, but not at its end. */
function isMiddleEdit(one: string, other: string) {
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  const at = [...short].findIndex((letter, place) => letter !== long[place]);
  return at >= 0 && short.slice(at) === long.slice(at + 1);
}

/**
 * Formats a text while the shopper types, such as a card number in groups. After a change in the middle, the text stays
 * as typed until the input loses the focus. Otherwise phones would move the caret when the characters behind it move,
 * and on an iPhone a deleted space would come back at once. `onChangeText` gets the text as it was typed.
 */
export function useFormattedInput(
  { value = '', onChangeText, onBlur }: Pick<TextInputProps, 'value' | 'onChangeText' | 'onBlur'>,
  format: (text: string) => string,
) {
  const [typed, setTyped] = useState<string>();
  const arranged = format(value);
  const visibleText = typed !== undefined && format(typed) === arranged ? typed : arranged;

  // Returns true if formatting keeps all typed characters. A character that is not allowed must disappear at once.
  const keepsAllCharacters = (text: string) =>
    removeSeparators(format(text)) === removeSeparators(text) && countSeparators(text) <= countSeparators(visibleText);
  return {
    value: visibleText,
    onChangeText(text: string) {
      setTyped(isMiddleEdit(text, visibleText) && keepsAllCharacters(text) ? text : undefined);
      onChangeText?.(text);
    },
    onBlur(event: Parameters<NonNullable<typeof onBlur>>[0]) {
      setTyped(undefined);
      onBlur?.(event);
    },
  };
}
