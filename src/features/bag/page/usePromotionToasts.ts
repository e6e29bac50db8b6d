import { useRef } from 'react';
import { useTr } from '@/i18n';
import { getState } from '@/store';
import { useScreenEvents } from '@/ui/screen';
import { ToastNotification, withdrawToasts } from '@/ui/toast';
import { getPromotionNotices } from '../model/notices';

/**
 * Shows toasts about promotions that the bag nearly qualifies for, or about free shipping. `isClosable`: the header has
 * a back button, which the toasts must not cover.
 */
export function usePromotionToasts(componentId: string, isClosable: boolean) {
  const tr = useTr();
  const visibleTexts = useRef<string[]>([]);
  const replace = (texts: string[]) => {
    withdrawToasts(visibleTexts.current);
    visibleTexts.current = texts;
    for (const text of texts) ToastNotification(text, 'neutral', isClosable);
  };
  const hide = () => replace([]);
  // The toasts must not cover the next screen.
  useScreenEvents(componentId, { didDisappear: hide });
  function show() {
    const cart = getState().cart.data;
    // For an empty bag, no toasts are shown.
    replace(cart.entries?.length ? getPromotionNotices(cart, tr) : []);
  }
  return { show, hide };
}
