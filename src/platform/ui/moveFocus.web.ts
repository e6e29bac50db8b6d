import type { HostInstance } from 'react-native';

/**
 * Moves the keyboard focus, and with it a screen reader, to an element that has just appeared. The element needs a
 * `tabIndex`.
 */
export function moveFocus(target: HostInstance | null): void {
  (target as unknown as HTMLElement | null)?.focus({ preventScroll: true });
}
