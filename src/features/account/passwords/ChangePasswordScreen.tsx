import { trackProfileResetPassword } from '@/core/analytics/account';
import { createAndLogVellsError, VellsErrorType } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navDismissAll, navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { vellsDataSource } from '@/data';
import { showLoginScreen } from '@/data/loginModal';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { ErrorLabel, Touchable } from '@/ui/controls';
import { defineSchema, SubmitButton, TextInputField, useForm } from '@/ui/forms';
import { ScreenTheme, ScreenWrapper, useStillHere, withScreenStyle } from '@/ui/screen';
import { LoginScreenStyles } from '@/ui/styles';
import { ToastNotification } from '@/ui/toast';
import { AccountForm } from '../form/AccountForm';
import { getFormError } from '../form/getFormError';
import { getValuesAfterFailure } from '../form/getValuesAfterFailure';
import { NewPasswordFields } from './NewPasswordFields';
import { changePasswordRules } from './passwordRules';
import { passwordStyles } from './styles';

const texts = trKeys.ChangePassword;
const emptyValues = { oldPassword: '', newPassword: '', confirmedNewPassword: '' };

function ChangePassword({ componentId }: { componentId: string }) {
  const tr = useTr();
  const uid = useAppSelector(({ user }) => user.data.uid);
  const isStillHere = useStillHere();

  const formik = useForm({
    initialValues: emptyValues,
    validationSchema: () => defineSchema(changePasswordRules(tr)),
    validateOnMount: true,
    async onSubmit(values, form) {
      form.setStatus(undefined);
      const isSamePerson = rememberPerson();
      const change = vellsDataSource.user.changePassword({ ...values, userId: uid ?? 'missing' });
      const failure = await change.then(() => undefined, createAndLogVellsError);
      // This error means that the session has expired and the member has declined to log in again. So the app logs out,
      // unless another member has logged in since then.
      if (failure?.errorType === VellsErrorType.UserCancelledLogin)
        return isSamePerson() ? vellsDataSource.auth.logout(true) : undefined;
      form.resetForm({ values: failure ? getValuesAfterFailure(failure, values, emptyValues) : emptyValues });
      // The usual message would advise the member to try again. But the old password may no longer be valid, and
      // entering wrong passwords locks the account.
      if (failure?.errorType === VellsErrorType.OutcomeUnknown)
        return form.setStatus({ ...failure, uiMessage: tr.string(texts.OUTCOME_UNKNOWN) });
      if (failure) return form.setStatus(failure);
      trackProfileResetPassword();
      const toastMessage = tr.string(texts.PASSWORD_CHANGED_SUCCESSFULLY);
      if (!isStillHere()) return ToastNotification(toastMessage);
      showLoginScreen(componentId, { toastMessage, onLoggedIn: () => navDismissAll() }).catch(ignore);
    },
  });

  const forgotPassword = () =>
    void navShowModal({ name: 'ForgotPWEmailScreen', passProps: { email: uid ?? '' } }).catch(ignore);

  return (
    <ScreenWrapper>
      <AccountForm
        formik={formik}
        username={uid}
        inputAccessoryViewID="ChangePassword"
        contentContainerStyle={[passwordStyles.content, styles.content]}
      >
        <ErrorLabel error={getFormError(formik.status)} />
        <TextInputField
          formik={formik}
          fieldName="oldPassword"
          passwordMode
          label={tr.string(texts.CURRENT_PASSWORD_TEXT)}
        />
        <Touchable role="link" style={styles.link} onPress={forgotPassword}>
          <Text style={LoginScreenStyles.forgotPassword}>{tr.string(texts.FORGOT_PASSWORD)}</Text>
        </Touchable>
        <NewPasswordFields
          formik={formik}
          labels={{ first: texts.NEW_PASSWORD_TEXT, again: texts.RE_ENTER_NEW_PASSWORD }}
        />
        <Text style={typography.info}>{tr.string(texts.PASSWORD_HELPERS)}</Text>
        <View style={styles.room} />
        <SubmitButton formik={formik} title={tr.string(texts.SAVE)} style={passwordStyles.button} />
      </AccountForm>
    </ScreenWrapper>
  );
}

/** Changes the password of members who know their current one. */
export const ChangePasswordScreen = withScreenStyle(ChangePassword, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.CHANGE_PASSWORD,
});

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  link: { alignSelf: 'flex-end', minHeight: 44, justifyContent: 'center' },
  room: { flexGrow: 1 },
});
