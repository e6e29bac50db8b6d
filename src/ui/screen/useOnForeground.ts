import { useEffect, useEffectEvent, useRef } from 'react';
import { appState } from '@/platform/device';

/** Calls `onForeground` whenever the app returns from the background, because data may have changed in the meantime. */
export function useOnForeground(onForeground: () => unknown): void {
  const wasAway = useRef(false);
  const comeBack = useEffectEvent(onForeground);
  useEffect(() => {
    const sub = appState.onChange((status) => {
      if (status === 'background') wasAway.current = true;
      if (status !== 'active' || !wasAway.current) return;
      wasAway.current = false;
      comeBack();
    });
    return () => sub.remove();
  }, []);
}
