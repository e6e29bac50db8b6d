import { useEffect } from 'react';
import { trackError } from '@/core/analytics';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissAndPopAll, navDismissOrPop } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { showLoginModal } from '@/data/loginModal';
import { trKeys, useTr } from '@/i18n';
import type { CancelToken } from '@/platform/http';
import { Text, View } from '@/platform/ui';
import { getState } from '@/store';
import { automation } from '@/ui/automation';
import { ErrorLabel } from '@/ui/controls';
import { defineSchema, SubmitButton, useForm } from '@/ui/forms';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { trackLogin } from '../analytics';
import { AccountForm } from '../form/AccountForm';
import { finishSignIn } from '../form/finishSignIn';
import { getFormError } from '../form/getFormError';
import { useScreenVisit } from '../form/useScreenVisit';
import { NewPasswordFields } from './NewPasswordFields';
import { resetPasswordRules } from './passwordRules';
import { passwordStyles } from './styles';

const testIds = automation.id.ResetPasswordScreen;
const { ChangePassword, ForgotPassword } = trKeys;
const analyticsProperties = { login_flow: 'hybris' };

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** The token from the link in the reset e-mail. It is valid for one change of the password. */
  token?: string;
};

/**
 * Logs the member in with the new password, and resolves to true if that worked. If the reset was requested on another
 * phone, this phone does not know the e-mail address, so the login is impossible.
 */
async function logInWithNewPassword(password: string, cancelToken: CancelToken) {
  const username = (await credentialStore.getLoginEmail()) ?? '';
  await credentialStore.removeLoginEmail();
  if (!username) return false;
  return vellsDataSource.auth.login({ username, password }, cancelToken).then(
    ({ CrmId }) => !CrmId,
    () => false,
  );
}

async function continueInApp() {
  await navDismissAndPopAll();
  // In countries where only members can use the app, the start of the app stops at the intro. This call continues the
  // start.
  if (!appGateIsCheckout() && !getState().appGlobal.isAppReady) await runtime.fetchLaunchData();
}

function ForgotPWChangePassword({ token, ...screen }: Props) {
  const tr = useTr();
  useEffect(() => trackLogin('Create New Password', analyticsProperties), []);

  const getVisit = useScreenVisit();
  const formik = useForm({
    initialValues: { newPassword: '', confirmedNewPassword: '' },
    validationSchema: () => defineSchema(resetPasswordRules(tr)),
    validateOnMount: true,
    async onSubmit({ newPassword: password, confirmedNewPassword: checkPassword }, form) {
      trackLogin('Reset Password', analyticsProperties);
      if (!token) return;
      const visit = getVisit();
      const change = vellsDataSource.resetPassword.changeUserPassword({ password, checkPassword, token });
      const failure = await change.then(() => undefined, createAndLogVellsError);
      if (failure) {
        trackError(failure.englishMessage).catch(ignore);
        return form.setStatus(failure);
      }
      const isMember = await logInWithNewPassword(password, visit.cancelToken);
      if (isMember) {
        trackLogin('Reset Password Success', analyticsProperties);
        await finishSignIn({ visit, goOn: continueInApp });
        return ToastNotification(tr.string(ChangePassword.PASSWORD_SUCCESSFUL));
      }
      const { PASSWORD_SUCCESSFULLY_UPDATED, LOGIN_WITH_NEW_PASSWORD } = ChangePassword;
      ToastNotification(`${tr.string(PASSWORD_SUCCESSFULLY_UPDATED)} ${tr.string(LOGIN_WITH_NEW_PASSWORD)}`);
      if (visit.isScreenClosed()) return;
      await navDismissOrPop(screen).catch(ignore);
      showLoginModal().catch(ignore);
    },
  });

  return (
    <ScreenWrapper>
      <AccountForm
        formik={formik}
        inputAccessoryViewID="ForgotPasswordChangePasswordInput"
        contentContainerStyle={passwordStyles.content}
      >
        <Text testID={testIds.CreateNew} style={passwordStyles.paragraph}>
          {tr.string(ChangePassword.CREATE_NEW)}
        </Text>
        <NewPasswordFields
          formik={formik}
          labels={{ first: ForgotPassword.ENTER_NEW_PASSWORD, again: ForgotPassword.CONFIRM_NEW_PASSWORD }}
          automationIds={{ first: testIds.NewPasswordInput, again: testIds.ConfirmPasswordInput }}
        />
        <View testID={testIds.VellsError}>
          <ErrorLabel error={getFormError(formik.status)} />
        </View>
        <SubmitButton
          formik={formik}
          title={tr.string(ForgotPassword.BUTTON_RESET_PASSWORD)}
          automationId={testIds.ResetPasswordButton}
          style={passwordStyles.button}
        />
      </AccountForm>
    </ScreenWrapper>
  );
}

/** Asks for a new password. The link in the reset e-mail opens this screen. */
export const ForgotPWChangePasswordScreen = withScreenStyle(ForgotPWChangePassword, {
  theme: ScreenTheme.light,
  headerTitleScreen: ChangePassword.CREATE_NEW_PASSWORD,
});
