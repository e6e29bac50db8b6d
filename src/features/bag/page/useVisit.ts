import { useRef, useState } from 'react';
import { useScreenEvents } from '@/ui/screen';

/** Whether the bag is in view, and since when: who only looks something up comes back to the same visit. */
export function useVisit(componentId: string) {
  /** Another number each time; absent while the shopper is elsewhere. */
  const [visit, setVisit] = useState<number>();
  const isShown = useRef(false);
  const isExcursion = useRef(false);
  const isPaying = useRef(false);
  const hasMoved = useRef(false);

  function follow() {
    hasMoved.current = isPaying.current;
    if (!isPaying.current) setVisit(isShown.current ? Date.now() : undefined);
  }

  useScreenEvents(componentId, {
    didAppear() {
      isShown.current = true;
      if (!isExcursion.current) follow();
      isExcursion.current = false;
    },
    didDisappear() {
      isShown.current = false;
      if (!isExcursion.current) follow();
    },
  });

  /** Opens something else; the bag is not loaded again when the shopper comes back. */
  const navWithoutReload = (open: () => unknown) => {
    isExcursion.current = true;
    return open();
  };

  /**
   * Whoever looks something up in the checkout comes back to that, not to the bag below it: what he has chosen there would
   * be taken back. Where he is by then counts once he has paid, or turned back.
   */
  const payWithoutReload = (pay: () => Promise<unknown>) => {
    isPaying.current = true;
    return pay().finally(() => {
      isPaying.current = false;
      if (hasMoved.current) follow();
    });
  };

  return {
    visit,
    isInView: () => isShown.current,
    /** The checkout lies over the bag, which still counts as in view. */
    isPaying: () => isPaying.current,
    navWithoutReload,
    payWithoutReload,
  };
}
