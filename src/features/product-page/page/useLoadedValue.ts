import { useEffect, useEffectEvent, useState } from 'react';

/** Loads a value when the key changes. Returns nothing while the value is loading, or if it could not be loaded. */
export function useLoadedValue<Value>(
  key: string | undefined,
  load: (key: string) => Promise<Value>,
): Value | undefined {
  const [result, setResult] = useState<{ key: string; value: Value }>();
  const loadValue = useEffectEvent((newKey: string) => load(newKey));
  useEffect(() => {
    if (!key) return;
    let isWanted = true;
    loadValue(key).then(
      (value) => isWanted && setResult({ key, value }),
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [key]);
  return result?.key === key ? result?.value : undefined;
}
