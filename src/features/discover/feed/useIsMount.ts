import { useEffect, useState } from 'react';

/** True in the first drawing of a view alone. */
export function useIsMount(): boolean {
  const [isMount, setIsMount] = useState(true);
  useEffect(() => setIsMount(false), []);
  return isMount;
}
