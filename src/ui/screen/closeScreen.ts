import { createAndLogVellsError } from '@/core/errors';
import { type NavTransitionType, navDismissAllNoAnimation, navDismissOrPop } from '@/core/navigation';
import { events } from '@/platform/events';

export type Closing = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /**
   * The screen's own action when it is closed. If the header does not close the screen itself, the screen stays open
   * unless this action rejects.
   */
  onDismissOrPop?: (componentId: string) => unknown;
  dismissAllModals?: boolean;
};

/**
 * Closes a screen and runs its own action, `onDismissOrPop`. If that action rejects, the screen closes in any case: a
 * login that the shopper has cancelled rejects, and after any other error the shopper must still be able to leave.
 */
export async function closeScreen(screen: Closing, navigates = true): Promise<void> {
  const { componentId, onDismissOrPop, dismissAllModals } = screen;
  let isLeft = false;
  const leave = () => {
    if (isLeft) return;
    isLeft = true;
    navDismissOrPop(screen).catch(() => {});
    events.emit('event::PageClosed');
  };
  events.emit('BackButtonPress', { componentId });
  try {
    if (dismissAllModals) await navDismissAllNoAnimation();
    else if (navigates) leave();
    await onDismissOrPop?.(componentId);
  } catch (error) {
    createAndLogVellsError({ error, devNote: 'Closing a screen' });
    leave();
  }
}
