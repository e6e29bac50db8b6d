import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * Calls `onCancel` when the screen closes, unless the returned function has been called before. This can also happen
 * after the account was created, if the shopper leaves before the member data is loaded.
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
