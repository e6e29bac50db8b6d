import { credentialStore } from '@/core/credentialStore';
import { goOnAfterLogin } from './goOnAfterLogin';
import { LoginForm } from './LoginForm';
import { openPasswordReset } from './openPasswordReset';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

/** In India, a refused login clears the whole form. */
export function LoginScreenMerak(login: LoginProps) {
  const formik = useLogin({
    goOn: goOnAfterLogin(login),
    onSubmit: credentialStore.setLoginEmail,
    keepsEmail: false,
  });
  return (
    <LoginForm {...login} formik={formik} onForgotPassword={() => openPasswordReset(login, formik.values.username)} />
  );
}
