import { useKeyboardHeight, useWindowDimensions } from '@/platform/ui';

/**
 * True if the screen shows only a few lines, because of a large font or an open keyboard. Then only a title may stay in
 * a fixed place, and everything else has to scroll.
 */
export function useIsShortScreen() {
  const { height, fontScale } = useWindowDimensions();
  return (height - useKeyboardHeight()) / fontScale < 400;
}
