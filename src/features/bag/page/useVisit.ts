import { useEffect, useRef, useState } from 'react';
import { useScreenEvents } from '@/ui/screen';

/** Whether the bag is in view, and since when: who only looks something up comes back to the same visit. */
export function useVisit(componentId: string) {
  const [isInView, setIsInView] = useState(false);
  /** Another number each time; absent while the shopper is elsewhere. */
  const [visit, setVisit] = useState<number>();
  /** For whoever has waited. */
  const isShown = useRef(false);
  useEffect(
    () => () => {
      isShown.current = false;
    },
    [],
  );
  const isExcursion = useRef(false);

  useScreenEvents(componentId, {
    didAppear() {
      setIsInView(true);
      isShown.current = true;
      if (!isExcursion.current) setVisit(Date.now());
      isExcursion.current = false;
    },
    didDisappear() {
      setIsInView(false);
      isShown.current = false;
      if (!isExcursion.current) setVisit(undefined);
    },
  });

  /** Opens something else; the bag is not loaded again when the shopper comes back. */
  const navWithoutReload = (open: () => unknown) => {
    isExcursion.current = true;
    return open();
  };

  return {
    visit,
    isInView,
    isStillInView: () => isShown.current,
    navWithoutReload,
  };
}
