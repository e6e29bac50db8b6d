import { useEffect } from 'react';

/** Warns developers that a component will be removed, once for each component that is mounted. */
export const useDeprecation = (name: string) =>
  useEffect(() => console.warn(`${name} is deprecated and will be removed in the next version of Keel.`), [name]);
