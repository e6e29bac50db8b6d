import { credentialStore } from '@/core/credentialStore';
import { goldLoopEnabled } from '@/core/featureFlags';
import { navPush } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { isMerak } from '@/env';
import { useAppSelector } from '@/store';
import { trackForgotPassword } from '../analytics';
import { goOnAfterLogin } from './goOnAfterLogin';
import { LoginForm } from './LoginForm';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

export function LoginScreenVKA(login: LoginProps) {
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const formik = useLogin({
    goOn: goOnAfterLogin(login),
    // India's members are signed in by a letter for a new password that they have asked for elsewhere.
    onSubmit: isMerak ? credentialStore.setLoginEmail : undefined,
  });

  function forgotPassword() {
    trackForgotPassword();
    const passProps = { isHybris: true, email: formik.values.username };
    navPush(login.componentId, { name: 'ForgotPWEmailScreen', passProps }).catch(() => {});
  }

  return (
    <LoginForm
      {...login}
      formik={formik}
      onForgotPassword={forgotPassword}
      logo={hasProgramme && <SvgRes.GoldLoopVertical aria-hidden />}
    />
  );
}
