import { goldLoopEnabled } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { useAppSelector } from '@/store';
import { createLoginContinuation } from './createLoginContinuation';
import { LoginForm } from './LoginForm';
import { openPasswordReset } from './openPasswordReset';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

export function LoginScreenVKA(login: LoginProps) {
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const formik = useLogin({ goOn: createLoginContinuation(login), email: login.email });
  return (
    <LoginForm
      {...login}
      formik={formik}
      onForgotPassword={() => openPasswordReset(login, formik.values.username)}
      logo={hasProgramme && <SvgRes.GoldLoopVertical aria-hidden />}
    />
  );
}
