import { showPopup } from '@/ui/popups';
import type { CustomPickerProps } from './CustomPicker';

/**
 * Opens a picker in place of the keyboard. `onItemChange` reports each choice at once. Resolves only if the shopper
 * presses Done.
 */
export const showPickerKeyboard = <Item>(props: CustomPickerProps<Item>): Promise<undefined> =>
  showPopup('PickerKeyboard', props as unknown as CustomPickerProps<unknown>, { spokenTitle: props.optionTitle });
