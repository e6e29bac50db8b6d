import { useRef } from 'react';
import { useTr } from '@/i18n';
import { getState } from '@/store';
import { useScreenEvents } from '@/ui/screen';
import { ToastNotification, withdrawToasts } from '@/ui/toast';
import { noticesOf } from '../model/notices';

/** Tells what the bag is close to, or gets already. `isClosable`: the header has the way back, which stays free. */
export function useBagNews(componentId: string, isClosable: boolean) {
  const tr = useTr();
  const told = useRef<string[]>([]);
  const replace = (news: string[]) => {
    withdrawToasts(told.current);
    told.current = news;
    for (const text of news) ToastNotification(text, 'neutral', isClosable);
  };
  const end = () => replace([]);
  // None of it may lie over what comes next.
  useScreenEvents(componentId, { didDisappear: end });
  function tell() {
    const cart = getState().cart.data;
    // An empty bag is close to nothing.
    replace(cart.entries?.length ? noticesOf(cart, tr) : []);
  }
  return { tell, end };
}
