import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * Calls `onCancel` when the screen closes, unless the returned function has been called. An account may exist by then,
 * but nothing continues the shopper's task.
 */
export function useCancelOnClose(onCancel?: () => unknown) {
  const isCancelSkipped = useRef(false);
  const left = useEffectEvent(() => {
    if (!isCancelSkipped.current) onCancel?.();
  });
  useEffect(() => () => left(), []);
  return () => {
    isCancelSkipped.current = true;
  };
}
