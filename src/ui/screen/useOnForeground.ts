import { useEffect, useEffectEvent, useRef } from 'react';
import { appState } from '@/platform/device';

/** The app comes back from the background: much may have happened elsewhere in the meantime. */
export function useOnForeground(run: () => unknown): void {
  const wasAway = useRef(false);
  const comeBack = useEffectEvent(run);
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
