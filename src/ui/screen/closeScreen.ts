import { createAndLogVellsError } from '@/core/errors';
import { type NavTransitionType, navDismissAllNoAnimation, navDismissOrPop } from '@/core/navigation';
import { events } from '@/platform/events';

export type Closing = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** The screen's own last step. Where the header doesn't close the screen itself, it can keep it by not failing. */
  onDismissOrPop?: (componentId: string) => unknown;
  dismissAllModals?: boolean;
};

/**
 * Whatever the screen's own step comes to, a failure of it leaves the screen: that is how a confirmed cancel of a login
 * arrives here, and nobody must be stuck behind another one.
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
