import { useEffect, useEffectEvent, useRef } from 'react';

/** Whoever waits for a new account is told when the page goes without one. Gives what to call when there is one. */
export function useGivingUp(onCancel?: () => unknown) {
  const hasAccount = useRef(false);
  const left = useEffectEvent(() => {
    if (!hasAccount.current) onCancel?.();
  });
  useEffect(() => () => left(), []);
  return () => {
    hasAccount.current = true;
  };
}
