import { useRef, useState } from 'react';
import { useScreenEvents } from '@/ui/screen';

/** Whether the bag is in view, and since when: who only looks something up comes back to the same visit. */
export function useVisit(componentId: string) {
  /** Another number each time; absent while the shopper is elsewhere. */
  const [visit, setVisit] = useState<number>();
  const isShown = useRef(false);
  const isExcursion = useRef(false);

  useScreenEvents(componentId, {
    didAppear() {
      isShown.current = true;
      if (!isExcursion.current) setVisit(Date.now());
      isExcursion.current = false;
    },
    didDisappear() {
      isShown.current = false;
      if (!isExcursion.current) setVisit(undefined);
    },
  });

  /** Opens something else; the bag is not loaded again when the shopper comes back. */
  const navWithoutReload = (open: () => unknown) => {
    isExcursion.current = true;
    return open();
  };

  return { visit, isInView: () => isShown.current, navWithoutReload };
}
