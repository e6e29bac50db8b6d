import { type PopupContent, registerPopups, showPopup } from '@/ui/popups';
import { CustomPicker, type CustomPickerProps } from './CustomPicker';

declare module '@/ui/popups/contents' {
  interface Popups {
    PickerKeyboard: PopupContent<CustomPickerProps<unknown>>;
  }
}

registerPopups({ PickerKeyboard: () => CustomPicker });

/** Opens a picker where the keyboard would be. Every choice is told at once; only Done resolves. */
export const showPickerKeyboard = <Item>(props: CustomPickerProps<Item>): Promise<undefined> =>
  showPopup('PickerKeyboard', props as unknown as CustomPickerProps<unknown>);
