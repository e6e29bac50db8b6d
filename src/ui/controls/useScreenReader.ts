import { useEffect, useState } from 'react';
import { isScreenReaderOn } from '@/platform/device';

/** Whether somebody hears the screen. */
export function useScreenReader(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    isScreenReaderOn().then(setIsOn, () => {});
  }, []);
  return isOn;
}
