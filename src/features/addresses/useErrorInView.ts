import { type RefObject, useEffect } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';

/** What has failed is told above the fields, while whoever has pressed the button looks at what stands below them. */
export function useErrorInView(error: unknown, scroller: RefObject<ScrollViewInstance | null>): void {
  useEffect(() => {
    if (error) scroller.current?.scrollTo({ y: 0, animated: true });
  }, [error, scroller]);
}
