import { useFormik } from 'formik';
import { useEffect } from 'react';
import { trackError } from '@/core/analytics';
import { credentialStore } from '@/core/credentialStore';
import { createAndLogVellsError } from '@/core/errors';
import { appGateIsCheckout } from '@/core/featureFlags';
import { type NavTransitionType, navDismissAndPopAll, navDismissOrPop } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { vellsDataSource } from '@/data';
import { showLoginModal } from '@/data/loginModal';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { ErrorLabel } from '@/ui/controls';
import { defaultFormikConfig, defineSchema } from '@/ui/forms';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { trackLogin } from '../analytics';
import { AccountForm } from '../form/AccountForm';
import { errorOf } from '../form/errorOf';
import { goOnAnyway } from '../form/goOnAnyway';
import { SubmitButton } from '../form/SubmitButton';
import { NewPasswordFields } from './NewPasswordFields';
import { resetRules } from './passwordRules';
import { passwordStyles } from './styles';

const ids = automation.id.ResetPasswordScreen;
const { ChangePassword, ForgotPassword } = trKeys;
const ignore = () => {};
const flow = { login_flow: 'hybris' };

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** From the link in the letter; it is good for one change. */
  token?: string;
};

/** The change was asked for with a token of its own, which must not stay with whoever goes on as a guest. */
async function becomeGuestAgain() {
  if (appGateIsCheckout()) await vellsDataSource.auth.guestLogin().catch(ignore);
}

/** Whether the person is signed in with the new password. The letter may have been asked for on another phone. */
async function signIn(password: string) {
  const username = (await credentialStore.getLoginEmail()) ?? '';
  await credentialStore.removeLoginEmail();
  if (!username) return false;
  return vellsDataSource.auth.login({ username, password }).then(
    ({ CrmId }) => !CrmId,
    () => false,
  );
}

async function goOnAsMember() {
  trackLogin('Reset Password Success', flow);
  if (appGateIsCheckout()) {
    await goOnAnyway('member data', runtime.fetchDataAfterGuestSignIn);
    await navDismissAndPopAll().catch(ignore);
  } else await goOnAnyway('launch data', runtime.fetchLaunchData);
}

function ForgotPWChangePassword({ token, ...screen }: Props) {
  const tr = useTr();
  useEffect(() => trackLogin('Create New Password', flow), []);

  const formik = useFormik({
    ...defaultFormikConfig,
    initialValues: { newPassword: '', confirmedNewPassword: '' },
    validationSchema: () => defineSchema(resetRules(tr)),
    async onSubmit({ newPassword: password, confirmedNewPassword: checkPassword }, form) {
      trackLogin('Reset Password', flow);
      if (!token) return;
      const change = vellsDataSource.resetPassword.changeUserPassword({ password, checkPassword, token });
      const failure = await change.then(() => undefined, createAndLogVellsError);
      if (failure) {
        trackError(failure.uiMessage).catch(ignore);
        form.setStatus(failure);
        return becomeGuestAgain();
      }
      if (await signIn(password)) {
        await goOnAsMember();
        return ToastNotification(tr.string(ChangePassword.PASSWORD_SUCCESSFUL));
      }
      await becomeGuestAgain();
      const { PASSWORD_SUCCESSFULLY_UPDATED, LOGIN_WITH_NEW_PASSWORD } = ChangePassword;
      ToastNotification(`${tr.string(PASSWORD_SUCCESSFULLY_UPDATED)} ${tr.string(LOGIN_WITH_NEW_PASSWORD)}`);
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
        <Text testID={ids.CreateNew} style={passwordStyles.paragraph}>
          {tr.string(ChangePassword.CREATE_NEW)}
        </Text>
        <NewPasswordFields
          formik={formik}
          labels={{ first: ForgotPassword.ENTER_NEW_PASSWORD, again: ForgotPassword.CONFIRM_NEW_PASSWORD }}
          automationIds={{ first: ids.NewPasswordInput, again: ids.ConfirmPasswordInput }}
        />
        <View testID={ids.VellsError}>
          <ErrorLabel error={errorOf(formik.status)} />
        </View>
        <SubmitButton
          formik={formik}
          title={tr.string(ForgotPassword.BUTTON_RESET_PASSWORD)}
          automationId={ids.ResetPasswordButton}
          style={passwordStyles.button}
        />
      </AccountForm>
    </ScreenWrapper>
  );
}

/** Where the link in the letter leads. */
export const ForgotPWChangePasswordScreen = withScreenStyle(ForgotPWChangePassword, {
  theme: ScreenTheme.light,
  headerTitleScreen: ChangePassword.CREATE_NEW_PASSWORD,
});
