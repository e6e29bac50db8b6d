import { useEffect, useRef } from 'react';
import { HttpClientErrorCodes } from '@/core/errors';
import { type CancelToken, http } from '@/platform/http';

export type ScreenVisit = {
  /** For requests that are cancelled when the screen closes. */
  cancelToken: CancelToken;
  isScreenClosed: () => boolean;
};

/**
 * Tells whether the screen has been closed, so that a late answer neither logs the shopper in nor opens the next
 * screen.
 */
export function useScreenVisit(): () => ScreenVisit {
  const visit = useRef<ScreenVisit>(undefined);
  function open() {
    const { token: cancelToken, cancel } = http.cancelSource();
    let isOver = false;
    visit.current = { cancelToken, isScreenClosed: () => isOver };
    return () => {
      isOver = true;
      cancel(HttpClientErrorCodes.RequestCancelled);
    };
  }
  useEffect(open, []);
  return () => visit.current as ScreenVisit;
}
