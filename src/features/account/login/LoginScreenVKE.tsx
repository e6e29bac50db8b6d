import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getGlobalProperties } from '@/core/analytics';
import { sendNamedEvent, sendScreenView } from '@/core/analytics/send';
import { isLoyaltyEnabled } from '@/core/appType';
import { credentialStore } from '@/core/credentialStore';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { NavigationService, navPush, navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { regexSchemaPresets } from '@/ui/forms';
import { trackForgotPassword, trackLogin } from '../analytics';
import { createLoginContinuation } from './createLoginContinuation';
import { LoginForm } from './LoginForm';
import { isAccountLocked, ResetEmailSent } from './lockedAccount';
import type { LoginProps } from './types';
import { useLogin } from './useLogin';

const { PreLogin } = trKeys;

const getLoginInstructions = (isGlobal: boolean, hasProgramme: boolean) => {
  if (isGlobal) return PreLogin.LOGIN_INSTRUCTIONS_GOLDLOOP_GLOBAL;
  return hasProgramme ? PreLogin.LOGIN_INSTRUCTIONS_ALLDAY : PreLogin.LOGIN_INSTRUCTIONS;
};

/** Opens the screen that sends the reset e-mail at once. */
const showPasswordResetScreen = (email: string) =>
  void navShowModal({ name: 'HybrisResetScreen', passProps: { email, info: <ResetEmailSent email={email} /> } }).catch(
    ignore,
  );

export function LoginScreenVKE(login: LoginProps) {
  const tr = useTr();
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  const hasProgramme = useAppSelector(isLoyaltyEnabled);
  const attempts = useRef(0);
  const [isRefused, setIsRefused] = useState(false);

  const trackLoginGate = useEffectEvent(() => {
    if (login.isModal && login.isGated) sendScreenView(`${NavigationService.currentScreen} Login Gate`, {});
  });
  useEffect(() => trackLoginGate(), []);

  const isOwnPage = login.navTransitionType === 'push' && !login.shouldNotPop;
  const formik = useLogin({
    goOn: createLoginContinuation({ ...login, isModal: login.isModal || isOwnPage }),
    async onSubmit(email) {
      trackLogin('Login Interaction', { action_details: 'login' });
      await credentialStore.setLoginEmail(email);
      attempts.current += 1;
    },
    onRefused(email, error) {
      // Scrolls to the error at the top of the form.
      setIsRefused(true);
      if (!error) return;
      sendNamedEvent('Error Message', { ...getGlobalProperties(), error_message: error.uiMessage });
      if (!isAccountLocked(error, attempts.current)) return;
      trackLogin('Reset Password', { login_flow: 'hybris', reset_flow: 'locked' });
      showPasswordResetScreen(email);
    },
  });

  function forgotPassword() {
    const email = formik.values.username;
    trackForgotPassword();
    formik.setStatus(undefined);
    formik.setFieldValue('password', '', false);
    // Otherwise, the field would complain that it is empty.
    formik.setFieldTouched('password', false, false);
    trackLogin('Login Interaction', { action_details: 'forgot password', login_flow: 'hybris' });
    trackLogin('Reset Password', { login_flow: 'hybris', reset_flow: 'forgot' });
    const isAddress = regexSchemaPresets(tr).email.required().check('email', { email }) === undefined;
    if (attempts.current > 0 && isAddress) return showPasswordResetScreen(email);
    navPush(login.componentId, { name: 'ForgotPWEmailScreen', passProps: { isHybris: true, email } }).catch(ignore);
  }

  return (
    <LoginForm
      {...login}
      formik={formik}
      onForgotPassword={forgotPassword}
      logo={isGlobal && <SvgRes.GoldLoopVertical aria-hidden />}
      instructions={<Text style={styles.instructions}>{tr.string(getLoginInstructions(isGlobal, hasProgramme))}</Text>}
      wrapper={{ isShouldToScrollUp: isRefused, resetIsShouldToScrollUp: () => setIsRefused(false) }}
    />
  );
}

const styles = StyleSheet.create({ instructions: { ...typography.meta, textAlign: 'center', marginBottom: 24 } });
