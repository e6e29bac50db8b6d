import { useEffect } from 'react';
import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { LoginRegionsContainer } from './LoginRegionsContainer';
import type { LoginProps } from './types';

function Login({ toastMessage, ...login }: LoginProps & { toastMessage?: string }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the screen opens
  useEffect(() => {
    if (toastMessage) ToastNotification(toastMessage);
  }, []);
  return (
    <ScreenWrapper>
      <LoginRegionsContainer {...login} />
    </ScreenWrapper>
  );
}

export const LoginScreen = withScreenStyle(Login, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.PreLogin.LOG_IN,
});
