import { navDismissOrPop } from '@/core/navigation';
import type { LoginProps } from './types';

/** Back to whoever has opened the login. */
export const goOnAfterLogin =
  ({ isModal, onLoggedIn, ...screen }: LoginProps) =>
  async () => {
    if (isModal) await navDismissOrPop(screen).catch(() => {});
    await onLoggedIn?.({ tab: 'DISCOVER' });
  };
