import { goldLoopEnabled } from '@/core/featureFlags';
import { navPush } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { useAppSelector } from '@/store';
import { trackForgotPassword } from '../analytics';
import { goOnAfterLogin } from './goOnAfterLogin';
import { LoginForm } from './LoginForm';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

export function LoginScreenVKA(login: LoginProps) {
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const formik = useLogin({ goOn: goOnAfterLogin(login) });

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
