import { useRef, useState } from 'react';
import { useOnForeground } from './useOnForeground';
import { useScreenEvents } from './useScreenEvents';

/**
 * Counts how often the shopper has come to the screen, including returns from another app. `visit` adds one to the
 * count.
 */
export function useVisits(componentId: string) {
  const [visits, setVisits] = useState(0);
  const isInView = useRef(false);
  const visit = () => setVisits((count) => count + 1);
  useScreenEvents(componentId, {
    didAppear() {
      isInView.current = true;
      visit();
    },
    didDisappear() {
      isInView.current = false;
    },
  });
  useOnForeground(() => {
    if (isInView.current) visit();
  });
  return { visits, visit, isInView: () => isInView.current };
}
