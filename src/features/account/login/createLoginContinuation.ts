import { navDismissOrPop } from '@/core/navigation';
import type { LoginProps } from './types';

/** Returns a function that closes the login screen and continues the caller's task. */
export const createLoginContinuation =
  ({ isModal, onLoggedIn, ...screen }: LoginProps) =>
  async () => {
    if (isModal) await navDismissOrPop(screen).catch(() => {});
    await onLoggedIn?.({ tab: 'DISCOVER' });
  };
