import { navigation } from '@/platform/navigation';
import { runtime } from './runtime';

/** Wallets are opened in the bag, and guests sign in where members have their profile. */
const isBusy = (firstPage?: string) =>
  firstPage === 'CartScreen' || (firstPage === 'ProfileScreen' && !runtime.getState().user.data.uid);

/**
 * May the app interrupt now? Not while anything lies over the first page of a tab: that may be a payment, a form that is
 * being filled in, or another question.
 */
export function mayInterrupt(): boolean {
  const { root, modals, front } = navigation.tree();
  if (modals.length) return false;
  const stacks = root?.type === 'BottomTabs' ? root.children : [root];
  const [first, ...others] = stacks.find((stack) => stack?.children.some(({ id }) => id === front))?.children ?? [];
  return !others.length && !isBusy(first?.name);
}

/** For what the app itself wants to put in front of the person: at once, or at the next quiet moment. */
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
