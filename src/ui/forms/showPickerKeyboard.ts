import { showPopup } from '@/ui/popups';
import type { CustomPickerProps } from './CustomPicker';

/**
 * Opens a picker in place of the keyboard. `onItemChange` reports each choice at once. Resolves when the shopper
 * presses Done, and rejects if the picker is closed in another way.
 */
export const showPickerKeyboard = <Item>(props: CustomPickerProps<Item>): Promise<undefined> =>
  showPopup('PickerKeyboard', props as unknown as CustomPickerProps<unknown>, { spokenTitle: props.optionTitle });
