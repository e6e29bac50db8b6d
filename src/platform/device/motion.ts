import { AccessibilityInfo } from 'react-native';

let isReduced = false;
const reduce = (reduced: boolean) => {
  isReduced = reduced;
};

/** True if the person has asked the phone or the browser for less motion. */
export const isMotionReduced = () => isReduced;

export function watchReducedMotion(): () => void {
  AccessibilityInfo.isReduceMotionEnabled().then(reduce, () => {});
  const sub = AccessibilityInfo.addEventListener('reduceMotionChanged', reduce);
  return () => sub?.remove();
}
