import { useEffect, useState } from 'react';
import { isScreenReaderOn } from '@/platform/device';

/** True if a screen reader was on when the component was mounted. False until the phone has reported it. */
export function useIsScreenReaderOn(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    isScreenReaderOn().then(setIsOn, () => {});
  }, []);
  return isOn;
}
