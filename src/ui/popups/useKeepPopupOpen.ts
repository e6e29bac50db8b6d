import { createContext, use, useEffect } from 'react';

export const KeepOpenContext = createContext<(isKept: boolean) => void>(() => {});

/** While this holds, the person can't close the popup around the component: an order may be on its way. */
export function useKeepPopupOpen(isKept: boolean): void {
  const keepOpen = use(KeepOpenContext);
  useEffect(() => {
    if (!isKept) return;
    keepOpen(true);
    return () => keepOpen(false);
  }, [keepOpen, isKept]);
}
