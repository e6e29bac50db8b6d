import { useKeyboardHeight, useWindowDimensions } from '@/platform/ui';

/**
 * With large letters, or above an open keyboard, a small screen shows so few lines that nothing but a title may keep its
 * place on it.
 */
export function useIsShort() {
  const { height, fontScale } = useWindowDimensions();
  return (height - useKeyboardHeight()) / fontScale < 400;
}
