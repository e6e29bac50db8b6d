import { type RefObject, useEffect } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';

/** Scrolls up to the error message, which stands above the fields, while the button that caused it is below them. */
export function useScrollToError(error: unknown, scroller: RefObject<ScrollViewInstance | null>): void {
  useEffect(() => {
    if (error) scroller.current?.scrollTo({ y: 0, animated: true });
  }, [error, scroller]);
}
