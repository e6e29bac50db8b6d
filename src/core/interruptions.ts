import { navigation } from '@/platform/navigation';
import { runtime } from './runtime';

/**
 * True on the bag, where the shopper may be paying with a wallet, and on the profile tab, where a guest may be signing
 * in.
 */
const isShopperBusyOn = (firstPage?: string) =>
  firstPage === 'CartScreen' || (firstPage === 'ProfileScreen' && !runtime.getState().user.data.uid);

/**
 * True if the app may show the shopper a popup now. False while another screen covers the first page of a tab, because
 * the shopper may be paying or filling in a form there.
 */
export function mayInterrupt(): boolean {
  const { root, modals, front } = navigation.tree();
  if (modals.length) return false;
  const stacks = root?.type === 'BottomTabs' ? root.children : [root];
  const [first, ...others] = stacks.find((stack) => stack?.children.some(({ id }) => id === front))?.children ?? [];
  return !others.length && !isShopperBusyOn(first?.name);
}

/** Runs `interrupt` as soon as `mayInterrupt` is true. For popups that the shopper has not asked for. */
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
