import { type RefObject, useEffect } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';

/**
 * Scrolls up to the error message. It stands above the fields, but the button that the shopper has pressed is below
 * them.
 */
export function useScrollToError(error: unknown, scroller: RefObject<ScrollViewInstance | null>): void {
  useEffect(() => {
    if (error) scroller.current?.scrollTo({ y: 0, animated: true });
  }, [error, scroller]);
}
