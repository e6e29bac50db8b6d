import type { HostInstance } from 'react-native';

/** Leads the keyboard, and a screen reader with it, to something that has just appeared. It needs a `tabIndex`. */
export function moveFocus(target: HostInstance | null): void {
  (target as unknown as HTMLElement | null)?.focus({ preventScroll: true });
}
