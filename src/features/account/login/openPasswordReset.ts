import { navPush } from '@/core/navigation';
import { trackForgotPassword } from '../analytics';
import type { LoginProps } from './types';

export function openPasswordReset({ componentId }: LoginProps, email: string): void {
  trackForgotPassword();
  navPush(componentId, { name: 'ForgotPWEmailScreen', passProps: { isHybris: true, email } }).catch(() => {});
}
