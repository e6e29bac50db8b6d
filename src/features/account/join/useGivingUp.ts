import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * Calls `onCancel` when the screen closes, unless the returned function has been called. An account may exist by then,
 * but nothing continues the shopper's task.
 */
export function useGivingUp(onCancel?: () => unknown) {
  const hasLedOn = useRef(false);
  const left = useEffectEvent(() => {
    if (!hasLedOn.current) onCancel?.();
  });
  useEffect(() => () => left(), []);
  return () => {
    hasLedOn.current = true;
  };
}
