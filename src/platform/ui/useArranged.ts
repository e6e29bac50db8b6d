import { useState } from 'react';
import type { TextInputProps } from './textInputProps';

const withoutSigns = (text: string) => text.replace(/[\W_]/g, '');
const countSigns = (text: string) => text.length - withoutSigns(text).length;

/** Whether the texts differ by one letter before their end. */
function differInMiddle(one: string, other: string) {
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  const at = [...short].findIndex((letter, place) => letter !== long[place]);
  return at >= 0 && short.slice(at) === long.slice(at + 1);
}

/**
 * Shows a text in its form while somebody writes it, such as a card number in groups. What is changed in its middle
 * stays as it was typed until the input is left: phones lose the place when the signs behind it move, and on an iPhone
 * nobody gets past a blank that is back as soon as it is deleted. `onChangeText` gets the text as it was typed.
 */
export function useArranged(
  { value = '', onChangeText, onBlur }: Pick<TextInputProps, 'value' | 'onChangeText' | 'onBlur'>,
  arrange: (text: string) => string,
) {
  const [typed, setTyped] = useState<string>();
  const arranged = arrange(value);
  const shown = typed !== undefined && arrange(typed) === arranged ? typed : arranged;

  // A letter that is refused has to go at once.
  const isTaken = (text: string) =>
    withoutSigns(arrange(text)) === withoutSigns(text) && countSigns(text) <= countSigns(shown);
  return {
    value: shown,
    onChangeText(text: string) {
      setTyped(differInMiddle(text, shown) && isTaken(text) ? text : undefined);
      onChangeText?.(text);
    },
    onBlur(event: Parameters<NonNullable<typeof onBlur>>[0]) {
      setTyped(undefined);
      onBlur?.(event);
    },
  };
}
