import { useEffect, useEffectEvent, useRef } from 'react';
import { appState } from '@/platform/device';

/** Calls `run` whenever the app returns from the background, because data may have changed in the meantime. */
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
