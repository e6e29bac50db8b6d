import { credentialStore } from '@/core/credentialStore';
import { createLoginContinuation } from './createLoginContinuation';
import { LoginForm } from './LoginForm';
import { openPasswordReset } from './openPasswordReset';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

/** In India, a refused login clears the whole form. */
export function LoginScreenMerak(login: LoginProps) {
  const formik = useLogin({
    goOn: createLoginContinuation(login),
    onSubmit: credentialStore.setLoginEmail,
    keepsEmail: false,
  });
  return (
    <LoginForm {...login} formik={formik} onForgotPassword={() => openPasswordReset(login, formik.values.username)} />
  );
}
