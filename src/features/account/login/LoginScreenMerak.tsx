import { credentialStore } from '@/core/credentialStore';
import { askForNewPassword } from './askForNewPassword';
import { goOnAfterLogin } from './goOnAfterLogin';
import { LoginForm } from './LoginForm';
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
    <LoginForm {...login} formik={formik} onForgotPassword={() => askForNewPassword(login, formik.values.username)} />
  );
}
