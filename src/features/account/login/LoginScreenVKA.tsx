import { useFormik } from 'formik';
import { createAndLogVellsError } from '@/core/errors';
import { appGateIsCheckout, goldLoopEnabled } from '@/core/featureFlags';
import { navDismissOrPop, navPush } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { defaultFormikConfig } from '@/ui/forms';
import { identifyLoginSuccess, trackForgotPassword, trackLoginSuccess } from '../analytics';
import { goOnAnyway } from '../form/goOnAnyway';
import { LoginForm, type LoginValues } from './LoginForm';
import { loginRules } from './loginRules';
import type { LoginProps } from './types';

const initialValues: LoginValues = { username: '', password: '' };
const ignore = () => {};

async function goOn(email: string, { isModal, onLoggedIn, ...screen }: LoginProps) {
  identifyLoginSuccess(email);
  trackLoginSuccess({ signInType: 'internal', customerLoyaltyUser: 'logged in' });
  if (appGateIsCheckout()) await goOnAnyway('member data', runtime.fetchDataAfterGuestSignIn);
  if (isModal) await navDismissOrPop(screen).catch(ignore);
  await goOnAnyway('continuation', () => onLoggedIn?.({ tab: 'DISCOVER' }));
}

export function LoginScreenVKA(login: LoginProps) {
  const tr = useTr();
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const formik = useFormik({
    ...defaultFormikConfig,
    initialValues,
    validationSchema: () => loginRules(tr),
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const reply = await vellsDataSource.auth.login(values).catch((failure: unknown) => {
        form.resetForm({ values: { ...values, password: '' }, status: createAndLogVellsError(failure) });
      });
      if (reply?.CrmId) form.setStatus({ uiMessage: tr.string(trKeys.Error.INVALID_USERNAME_PASSWORD_VKE) });
      else if (reply) await goOn(values.username, login);
    },
  });

  function forgotPassword() {
    trackForgotPassword();
    const passProps = { isHybris: true, email: formik.values.username };
    navPush(login.componentId, { name: 'ForgotPWEmailScreen', passProps }).catch(ignore);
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
