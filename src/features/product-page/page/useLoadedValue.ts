import { useEffect, useEffectEvent, useState } from 'react';

/** Loads a value when the key changes. Returns nothing while the value is loading, or if it could not be loaded. */
export function useLoadedValue<Value>(
  key: string | undefined,
  load: (key: string) => Promise<Value>,
): Value | undefined {
  const [found, setFound] = useState<{ key: string; value: Value }>();
  const begin = useEffectEvent((wanted: string) => load(wanted));
  useEffect(() => {
    if (!key) return;
    let isWanted = true;
    begin(key).then(
      (value) => isWanted && setFound({ key, value }),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [key]);
  return found?.key === key ? found?.value : undefined;
}
