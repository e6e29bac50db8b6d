import { AccessibilityInfo, type HostInstance } from 'react-native';

/** Leads a screen reader to something that has just appeared. */
export function moveFocus(target: HostInstance | null): void {
  if (target) AccessibilityInfo.sendAccessibilityEvent(target, 'focus');
}
