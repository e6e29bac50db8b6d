import { createAndLogVellsError } from '@/core/errors';
import { type NavTransitionType, navDismissAllNoAnimation, navDismissOrPop } from '@/core/navigation';
import { events } from '@/platform/events';

export type ClosableScreen = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /**
   * Called when the shopper closes the screen. If the caller of `closeScreen` sets `navigates` to false, the screen
   * stays open unless this function closes it or rejects.
   */
  onDismissOrPop?: (componentId: string) => unknown;
  dismissAllModals?: boolean;
};

/**
 * Closes a screen and calls its `onDismissOrPop`. If that function rejects, the screen closes in any case: a login that
 * the shopper has cancelled rejects, and after any other error the shopper must still be able to leave.
 */
export async function closeScreen(screen: ClosableScreen, navigates = true): Promise<void> {
  const { componentId, onDismissOrPop, dismissAllModals } = screen;
  let isClosed = false;
  const close = () => {
    if (isClosed) return;
    isClosed = true;
    navDismissOrPop(screen).catch(() => {});
    events.emit('event::PageClosed');
  };
  events.emit('BackButtonPress', { componentId });
  try {
    if (dismissAllModals) await navDismissAllNoAnimation();
    else if (navigates) close();
    await onDismissOrPop?.(componentId);
  } catch (error) {
    createAndLogVellsError({ error, devNote: 'Closing a screen' });
    close();
  }
}
