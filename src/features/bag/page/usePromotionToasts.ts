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
  const told = useRef<string[]>([]);
  const replace = (news: string[]) => {
    withdrawToasts(told.current);
    told.current = news;
    for (const text of news) ToastNotification(text, 'neutral', isClosable);
  };
  const end = () => replace([]);
  // The toasts must not cover the next screen.
  useScreenEvents(componentId, { didDisappear: end });
  function tell() {
    const cart = getState().cart.data;
    // For an empty bag, no toasts are shown.
    replace(cart.entries?.length ? getPromotionNotices(cart, tr) : []);
  }
  return { tell, end };
}
