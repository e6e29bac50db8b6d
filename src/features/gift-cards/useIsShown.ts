import { useEffect, useRef } from 'react';

/** For what follows an answer: whoever has left the page meanwhile has gone on to something else. */
export function useIsShown() {
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return isShown;
}
