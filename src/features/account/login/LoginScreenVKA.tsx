import { createAndLogVellsError } from '@/core/errors';
import { goldLoopEnabled } from '@/core/featureFlags';
import { navPush } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { useForm } from '@/ui/forms';
import { trackForgotPassword } from '../analytics';
import { finishSignIn } from '../form/finishSignIn';
import { useVisit } from '../form/useVisit';
import { goOnAfterLogin } from './goOnAfterLogin';
import { LoginForm, type LoginValues } from './LoginForm';
import { loginRules } from './loginRules';
import type { LoginProps } from './types';

const initialValues: LoginValues = { username: '', password: '' };

export function LoginScreenVKA(login: LoginProps) {
  const tr = useTr();
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const getVisit = useVisit();
  const formik = useForm({
    initialValues,
    validationSchema: () => loginRules(tr),
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const visit = getVisit();
      const reply = await vellsDataSource.auth.login(values, visit.token).catch((failure: unknown) => {
        form.resetForm({ values: { ...values, password: '' }, status: createAndLogVellsError(failure) });
      });
      if (reply?.CrmId) form.setStatus({ uiMessage: tr.string(trKeys.Error.INVALID_USERNAME_PASSWORD_VKE) });
      else if (reply)
        await finishSignIn({
          visit,
          member: { email: values.username, customerLoyaltyUser: 'logged in' },
          goOn: goOnAfterLogin(login),
        });
    },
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
