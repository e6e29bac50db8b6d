import { useEffect, useState } from 'react';

/** True only when the component is rendered for the first time. */
export function useIsMount(): boolean {
  const [isMount, setIsMount] = useState(true);
  useEffect(() => setIsMount(false), []);
  return isMount;
}
