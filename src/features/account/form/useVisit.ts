import { useEffect, useRef } from 'react';
import { HttpClientErrorCodes } from '@/core/errors';
import { type CancelToken, http } from '@/platform/http';

export type Visit = {
  /** For requests that are cancelled when the screen closes. */
  token: CancelToken;
  isOver: () => boolean;
};

/**
 * Tells whether the screen has been closed, so that a late answer neither logs the shopper in nor opens the next
 * screen.
 */
export function useVisit(): () => Visit {
  const visit = useRef<Visit>(undefined);
  function open() {
    const { token, cancel } = http.cancelSource();
    let isOver = false;
    visit.current = { token, isOver: () => isOver };
    return () => {
      isOver = true;
      cancel(HttpClientErrorCodes.RequestCancelled);
    };
  }
  useEffect(open, []);
  return () => visit.current as Visit;
}
