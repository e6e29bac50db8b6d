import { AccessibilityInfo, type HostInstance } from 'react-native';

/** Moves a screen reader to an element that has just appeared. */
export function moveFocus(target: HostInstance | null): void {
  if (target) AccessibilityInfo.sendAccessibilityEvent(target, 'focus');
}
