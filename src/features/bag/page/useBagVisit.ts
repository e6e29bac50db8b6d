import { useRef, useState } from 'react';
import { useScreenEvents } from '@/ui/screen';

/**
 * Returns the current visit of the bag. A visit ends when the shopper opens another screen, unless `navWithoutReload`
 * opens it.
 */
export function useBagVisit(componentId: string) {
  /** A new number for each visit. Undefined while the shopper is elsewhere. */
  const [visit, setVisit] = useState<number>();
  const isShown = useRef(false);
  const isVisitKept = useRef(false);
  const isPaying = useRef(false);
  const isVisitOutdated = useRef(false);

  function updateVisit() {
    isVisitOutdated.current = isPaying.current;
    if (!isPaying.current) setVisit(isShown.current ? Date.now() : undefined);
  }

  useScreenEvents(componentId, {
    didAppear() {
      isShown.current = true;
      if (!isVisitKept.current) updateVisit();
      isVisitKept.current = false;
    },
    didDisappear() {
      isShown.current = false;
      if (!isVisitKept.current) updateVisit();
    },
  });

  /** Opens another screen without ending the visit, so the bag is not loaded again when the shopper comes back. */
  const navWithoutReload = (open: () => unknown) => {
    isVisitKept.current = true;
    return open();
  };

  /**
   * While the checkout is open, other screens over it do not start a new visit of the bag. A new visit would undo what
   * the shopper has chosen in the checkout. After `pay`, the visit is updated if other screens have opened or closed in
   * the meantime.
   */
  const payWithoutReload = (pay: () => Promise<unknown>) => {
    isPaying.current = true;
    return pay().finally(() => {
      isPaying.current = false;
      if (isVisitOutdated.current) updateVisit();
    });
  };

  return {
    visit,
    isInView: () => isShown.current,
    /** True while the checkout is open. The bag below it still counts as in view. */
    isPaying: () => isPaying.current,
    navWithoutReload,
    payWithoutReload,
  };
}
