import { useEffect, useRef } from 'react';
import { HttpClientErrorCodes } from '@/core/errors';
import { type CancelToken, http } from '@/platform/http';

export type Visit = {
  /** Ends the request that carries it when the person leaves. */
  token: CancelToken;
  isOver: () => boolean;
};

/** Nobody is signed in by a page that he has closed, or led on from there. */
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
