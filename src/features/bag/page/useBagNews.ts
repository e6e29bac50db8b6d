import { useRef } from 'react';
import { useTr } from '@/i18n';
import { getState } from '@/store';
import { ToastNotification, withdrawToasts } from '@/ui/toast';
import { noticesOf } from '../model/notices';

/** What the bag is close to, or gets already. */
export function useBagNews() {
  const tr = useTr();
  const told = useRef<ReturnType<typeof noticesOf>>([]);
  return {
    /** Once for each visit: whoever changes a few things in a row would read the same again and again. */
    tell() {
      const news = noticesOf(getState().cart.data, tr).filter(
        ({ about }) => !told.current.some((notice) => notice.about === about),
      );
      told.current = [...told.current, ...news];
      for (const { text } of news) ToastNotification(text);
    },
    /** The bag is left: its news must not lie over what comes next. */
    forget() {
      withdrawToasts(told.current.map(({ text }) => text));
      told.current = [];
    },
  };
}
