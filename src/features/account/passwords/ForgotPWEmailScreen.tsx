import { useState } from 'react';
import { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { isAnswerLost } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { type Texts, trKeys, useTr } from '@/i18n';
import { Text } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { defineSchema, regexSchemaPresets, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { showErrorPopup } from '@/ui/popups';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { trackLogin } from '../analytics';
import { AccountForm } from '../form/AccountForm';
import { useScreenVisit } from '../form/useScreenVisit';
import { logOutForPasswordReset } from './logOutForPasswordReset';
import { passwordStyles } from './styles';

const testIds = automation.id.ResetPasswordScreen;
const { ChangePassword, ForgotPassword, Form, FormikPresets } = trKeys;

const emailRules = (tr: Texts) =>
  defineSchema({
    email: regexSchemaPresets(tr)
      .email.trim()
      .label(tr.string(Form.EMAIL))
      .required(tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
  });

type Props = { componentId: string; navTransitionType?: NavTransitionType; email?: string };

function ForgotPWEmail({ email = '', ...screen }: Props) {
  const tr = useTr();
  const [sentTo, setSentTo] = useState<string>();
  const getVisit = useScreenVisit();
  const formik = useForm({
    // Checks the address that the caller has passed, so that the button is active at once if the address is valid.
    validateOnMount: true,
    initialValues: { email: email.trim() },
    validationSchema: () => emailRules(tr),
    async onSubmit({ email: address }, form) {
      trackLogin('Login Interaction', {
        action_details: 'send email',
        login_flow: 'hybris',
        reset_flow: 'forgot',
      });
      const { isScreenClosed } = getVisit();
      await credentialStore.setLoginEmail(address);
      try {
        await vellsDataSource.resetPassword.resetUserPassword({ email: address });
      } catch (error) {
        // If the shop's answer was lost, the address may be correct, so the form does not call it invalid.
        if (isAnswerLost(error)) return void showErrorPopup(error);
        const refusal = tr.string(FormikPresets.INVALID_EMAIL_ERROR);
        // A shopper who has left the screen still expects the e-mail, so a toast reports the refusal.
        return isScreenClosed() ? ToastNotification(refusal, 'negative') : form.setFieldError('email', refusal);
      }
      ToastNotification(tr.string(ChangePassword.RESET_PASSWORD_EMAIL));
      // A shopper who has left the screen may have logged in since then, and must stay logged in.
      if (isScreenClosed()) return;
      setSentTo(address);
      if (!VellsClient.getInstance().isGuestUser()) void logOutForPasswordReset(address);
      navDismissOrPop(screen).catch(ignore);
    },
  });
  const send = tr.string(ForgotPassword.SEND);
  return (
    <ScreenWrapper>
      <AccountForm
        formik={formik}
        inputAccessoryViewID="ForgotPasswordEmailInput"
        contentContainerStyle={passwordStyles.content}
      >
        <Text testID={testIds.ParagraphEmail} style={passwordStyles.paragraph}>
          {tr.string(ForgotPassword.PARAGRAPH_EMAIL)}
        </Text>
        <TextInputField
          formik={formik}
          fieldName="email"
          {...textContentPresets.email}
          label={tr.string(ForgotPassword.EMAIL)}
          returnKeyType="send"
          onSubmitEditing={formik.submitForm}
          automationId={testIds.EmailInput}
        />
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={send}
          automationId={testIds.SendButton}
          loading={formik.isSubmitting}
          disabled={!formik.isValid || formik.values.email === sentTo}
          style={passwordStyles.button}
          onDebouncedPress={formik.submitForm}
        />
      </AccountForm>
    </ScreenWrapper>
  );
}

/** Sends the shopper an e-mail with a link to choose a new password. */
export const ForgotPWEmailScreen = withScreenStyle(ForgotPWEmail, {
  theme: ScreenTheme.light,
  headerTitleScreen: ForgotPassword.RESET_PASSWORD,
});
