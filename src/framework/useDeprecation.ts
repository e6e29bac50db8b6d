import { useEffect } from 'react';

/** Warns developers that a component will be removed. Each mounted component warns once. */
export const useDeprecation = (name: string) =>
  useEffect(() => console.warn(`${name} is deprecated and will be removed in the next version of Keel.`), [name]);
