import { useEffect, useRef } from 'react';
import { HttpClientErrorCodes } from '@/core/errors';
import { type CancelToken, http } from '@/platform/http';

export type ScreenVisit = {
  /** For requests that must stop when the screen closes. */
  cancelToken: CancelToken;
  isScreenClosed: () => boolean;
};

/**
 * Returns a function that gets the current visit of the screen. Check `isScreenClosed` after each request: once the
 * screen has closed, the app must neither log the shopper in nor open the next screen.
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
