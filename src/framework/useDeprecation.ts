import { useEffect } from 'react';

/** Tells developers who still use a component that it will go, once for each that is drawn. */
export const useDeprecation = (name: string) =>
  useEffect(() => console.warn(`${name} is deprecated and will be removed in the next version of Keel.`), [name]);
