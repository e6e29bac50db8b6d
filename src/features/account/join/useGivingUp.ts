import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * Whoever waits for a new member is told when the page goes and leads nobody on, though there may be an account by then.
 * Gives what to call when it does lead on.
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
