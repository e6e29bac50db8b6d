import { AccessibilityInfo } from 'react-native';

let isReduced = false;
const setReduced = (reduced: boolean) => {
  isReduced = reduced;
};

/** Returns true if reduced motion is switched on in the settings of the phone or the browser. */
export const isMotionReduced = () => isReduced;

export function watchReducedMotion(): () => void {
  AccessibilityInfo.isReduceMotionEnabled().then(setReduced, () => {});
  const sub = AccessibilityInfo.addEventListener('reduceMotionChanged', setReduced);
  return () => sub?.remove();
}
