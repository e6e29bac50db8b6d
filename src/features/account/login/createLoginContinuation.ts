import { navDismissOrPop } from '@/core/navigation';
import type { LoginProps } from './types';

/**
 * Returns a function that continues the caller's task after the login. If `isModal` is true, it closes the login screen
 * first.
 */
export const createLoginContinuation =
  ({ isModal, onLoggedIn, ...screen }: LoginProps) =>
  async () => {
    if (isModal) await navDismissOrPop(screen).catch(() => {});
    await onLoggedIn?.({ tab: 'DISCOVER' });
  };
