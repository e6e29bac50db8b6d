import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * Calls `onCancel` when the screen closes, unless the returned function was called before. `onCancel` is also called if
 * the account was created but the shopper leaves before the member data is loaded.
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
