import type { ComponentProps, ReactNode } from 'react';
import { isAnswerLost } from '@/core/errors';
import { navDismissOrPop } from '@/core/navigation';
import { ScreenName, showJoinNowPopoverModal } from '@/data/loginModal';
import { type Texts, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import {
  CTAButton,
  CTAButtonPreset,
  TextWithVellsUnderline,
  TextWithVellsUnderlineSize,
  Touchable,
} from '@/ui/controls';
import { type FormWrapper, SubmitButton, TextInputField, textContentPresets, type useForm } from '@/ui/forms';
import { LoginScreenStyles } from '@/ui/styles';
import { AccountForm } from '../form/AccountForm';
import { FormNotice } from '../notice/FormNotice';
import type { LoginProps } from './types';

const testIds = automation.id.LoginScreen;
const { ChangePassword, Form, PreLogin } = trKeys;

export type LoginValues = { username: string; password: string };

type Props = LoginProps & {
  formik: ReturnType<typeof useForm<LoginValues>>;
  onForgotPassword: () => void;
  logo?: ReactNode;
  instructions?: ReactNode;
  wrapper?: Pick<ComponentProps<typeof FormWrapper>, 'isShouldToScrollUp' | 'resetIsShouldToScrollUp'>;
};

/**
 * Returns the text for a failed login. After a lost answer, e-mail address and password may be correct, so the text is
 * about the connection.
 */
function getErrorMessage(status: unknown, tr: Texts) {
  const { uiMessage } = (status ?? {}) as { uiMessage?: string };
  return uiMessage && !isAnswerLost(status) ? tr.string(PreLogin.LOGIN_ERROR) : uiMessage;
}

/**
 * Opens the registration instead of the login. Afterwards, the shopper continues in the same place as after a login.
 */
async function openRegistration({
  componentId,
  isModal,
  onLoggedIn,
  passCancelToCreateAccount,
  fromGiftCard,
}: LoginProps) {
  const cancel = passCancelToCreateAccount?.();
  if (isModal) await navDismissOrPop({ componentId, navTransitionType: 'showModalNoAction' });
  const goOn = () => onLoggedIn?.({ tab: 'DISCOVER' });
  await showJoinNowPopoverModal(ScreenName.ACCOUNT, goOn, cancel, fromGiftCard);
}

/** The login form of all editions. */
export function LoginForm({ formik, onForgotPassword, logo, instructions, wrapper, ...login }: Props) {
  const tr = useTr();
  const join = tr.string(PreLogin.JOIN_NOW);
  const failure = getErrorMessage(formik.status, tr);
  return (
    <AccountForm {...wrapper} formik={formik} inputAccessoryViewID="login" contentContainerStyle={styles.content}>
      <View testID={testIds.GoldLoopTitle} style={[LoginScreenStyles.loyaltyLogo, Boolean(logo) && styles.logo]}>
        {logo}
      </View>
      <TextWithVellsUnderline
        label={tr.string(PreLogin.BANNER)}
        size={TextWithVellsUnderlineSize.h2}
        style={styles.banner}
        automationId={testIds.SubTitleText}
      />
      {instructions}
      {failure && (
        <Text role="alert" aria-live="assertive" style={[LoginScreenStyles.error, styles.error]}>
          {failure}
        </Text>
      )}
      <TextInputField
        formik={formik}
        fieldName="username"
        {...textContentPresets.email}
        // Password managers save the password together with the field that is marked as the username.
        textContentType="username"
        autoComplete="username"
        label={`${tr.string(Form.EMAIL)}*`}
        automationId={testIds.EmailInput}
      />
      <TextInputField
        formik={formik}
        fieldName="password"
        {...textContentPresets.password}
        passwordMode
        label={`${tr.string(Form.PASSWORD)}*`}
        returnKeyType="go"
        onSubmitEditing={formik.submitForm}
        automationId={testIds.PasswordInput}
      />
      <Touchable role="link" testID={testIds.ForgotPassword} style={styles.forgotPassword} onPress={onForgotPassword}>
        <Text style={LoginScreenStyles.forgotPassword}>{tr.string(ChangePassword.FORGOT_PASSWORD)}</Text>
      </Touchable>
      <FormNotice fromLogIn />
      <SubmitButton
        formik={formik}
        title={tr.string(PreLogin.LOG_IN)}
        automationId={testIds.LoginButton}
        style={styles.submit}
      />
      {login.showJoinCta && (
        <>
          <Text style={LoginScreenStyles.or}>{tr.string(Form.OR_SEPARATOR)}</Text>
          <CTAButton
            preset={CTAButtonPreset.borderButtonLight}
            title={join}
            automationId={testIds.JoinNowButton}
            loading={formik.isSubmitting}
            style={styles.join}
            onDebouncedPress={() => void openRegistration(login).catch(() => {})}
          />
        </>
      )}
    </AccountForm>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: 24, paddingBottom: 40 },
  logo: { marginBottom: 16 },
  banner: { marginBottom: 32 },
  error: { marginBottom: 12 },
  forgotPassword: { alignSelf: 'flex-end', minHeight: 44, justifyContent: 'center', marginBottom: 16 },
  submit: { marginTop: 24, marginBottom: 16 },
  join: { marginTop: 16 },
});
