import { useEffect, useState } from 'react';
import { isScreenReaderOn } from '@/platform/device';

/** True if a screen reader is on. Starts with false, until the phone has answered. */
export function useIsScreenReaderOn(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    isScreenReaderOn().then(setIsOn, () => {});
  }, []);
  return isOn;
}
