import { goldLoopEnabled } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { useAppSelector } from '@/store';
import { askForNewPassword } from './askForNewPassword';
import { goOnAfterLogin } from './goOnAfterLogin';
import { LoginForm } from './LoginForm';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

export function LoginScreenVKA(login: LoginProps) {
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const formik = useLogin({ goOn: goOnAfterLogin(login), email: login.email });
  return (
    <LoginForm
      {...login}
      formik={formik}
      onForgotPassword={() => askForNewPassword(login, formik.values.username)}
      logo={hasProgramme && <SvgRes.GoldLoopVertical aria-hidden />}
    />
  );
}
