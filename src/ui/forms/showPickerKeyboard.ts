import { showPopup } from '@/ui/popups';
import type { CustomPickerProps } from './CustomPicker';

/** Opens a picker where the keyboard would be. Every choice is told at once; only Done resolves. */
export const showPickerKeyboard = <Item>(props: CustomPickerProps<Item>): Promise<undefined> =>
  showPopup('PickerKeyboard', props as unknown as CustomPickerProps<unknown>, { spokenTitle: props.optionTitle });
