import { navigation } from '@/platform/navigation';
import { runtime } from './runtime';

/** The shopper may be paying with a wallet in the bag, or signing in on the profile tab. */
const isBusy = (firstPage?: string) =>
  firstPage === 'CartScreen' || (firstPage === 'ProfileScreen' && !runtime.getState().user.data.uid);

/**
 * True if the app may interrupt the shopper now. False while a screen covers the first page of a tab: it may be a
 * payment, a form or another question.
 */
export function mayInterrupt(): boolean {
  const { root, modals, front } = navigation.tree();
  if (modals.length) return false;
  const stacks = root?.type === 'BottomTabs' ? root.children : [root];
  const [first, ...others] = stacks.find((stack) => stack?.children.some(({ id }) => id === front))?.children ?? [];
  return !others.length && !isBusy(first?.name);
}

/** For popups that the app shows by itself. Runs `interrupt` at once, or as soon as `mayInterrupt` is true. */
export function interruptWhenAllowed(interrupt: () => unknown): void {
  if (mayInterrupt()) {
    interrupt();
    return;
  }
  const sub = navigation.on('didAppear', () => {
    if (!mayInterrupt()) return;
    sub.remove();
    interrupt();
  });
}
