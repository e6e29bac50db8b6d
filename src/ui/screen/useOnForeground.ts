import { useEffect, useEffectEvent, useRef } from 'react';
import { appState } from '@/platform/device';

/** Calls `onForeground` whenever the app returns from the background, because data may have changed in the meantime. */
export function useOnForeground(onForeground: () => unknown): void {
  const wasInBackground = useRef(false);
  const handleForeground = useEffectEvent(onForeground);
  useEffect(() => {
    const sub = appState.onChange((status) => {
      if (status === 'background') wasInBackground.current = true;
      if (status !== 'active' || !wasInBackground.current) return;
      wasInBackground.current = false;
      handleForeground();
    });
    return () => sub.remove();
  }, []);
}
