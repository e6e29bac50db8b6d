import { AccessibilityInfo } from 'react-native';

let isReduced = false;
const reduce = (reduced: boolean) => {
  isReduced = reduced;
};

/** For people who asked that nothing moves. */
export const isMotionReduced = () => isReduced;

export function watchReducedMotion(): () => void {
  AccessibilityInfo.isReduceMotionEnabled().then(reduce, () => {});
  const sub = AccessibilityInfo.addEventListener('reduceMotionChanged', reduce);
  return () => sub?.remove();
}
