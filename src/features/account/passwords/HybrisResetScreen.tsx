import { type ReactNode, useEffect, useState } from 'react';
import { credentialStore } from '@/core/credentialStore';
import { vellsDataSource } from '@/data';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { LoginScreenStyles } from '@/ui/styles';
import { ToastNotification } from '@/ui/toast';
import { trackLogin } from '../analytics';
import { useScreenVisit } from '../form/useScreenVisit';
import { logOutForPasswordReset } from './logOutForPasswordReset';
import { passwordStyles } from './styles';

const { ChangePassword, ForgotPassword } = trKeys;

type Props = { componentId: string; info?: ReactNode; email: string };

function HybrisReset({ info, email }: Props) {
  const tr = useTr();
  const resend = tr.string(ChangePassword.RESEND_EMAIL);
  const getVisit = useScreenVisit();
  const [hasFailed, setHasFailed] = useState(false);

  async function sendEmail() {
    trackLogin('Login Interaction', { action_details: 'resend email', login_flow: 'hybris', reset_flow: 'locked' });
    const { isScreenClosed } = getVisit();
    await credentialStore.setLoginEmail(email);
    try {
      await vellsDataSource.resetPassword.resetUserPassword({ email });
    } catch (error) {
      setHasFailed(true);
      return void showErrorPopup(error);
    }
    setHasFailed(false);
    // A member whose session has expired still has a refresh token, and must be logged out before using the link in the
    // e-mail. But a shopper who has left the screen may have logged in since then, and must stay logged in.
    const isLeaving = !isScreenClosed() && Boolean(await credentialStore.getRefreshToken());
    // Logging out closes this screen, so the toast says to which address the e-mail was sent.
    const { EMAIL_VERIFY, RESET_PASSWORD_EMAIL } = ChangePassword;
    ToastNotification(tr.string(isLeaving ? EMAIL_VERIFY : RESET_PASSWORD_EMAIL, { email }));
    if (isLeaving) await logOutForPasswordReset(email);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the screen opens
  useEffect(() => void sendEmail(), []);

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={[LoginScreenStyles.form, passwordStyles.content]}>
        {/* `info` says that the e-mail is on its way, so it is hidden after a failure. */}
        {!hasFailed && <Text style={passwordStyles.paragraph}>{info}</Text>}
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={resend.toUpperCase()}
          automationId={automation.id.ResetPasswordScreen.SendButton}
          style={passwordStyles.button}
          onDebouncedPress={sendEmail}
        />
      </ScrollView>
    </ScreenWrapper>
  );
}

/**
 * Sends the e-mail with the link to a new password as soon as it opens. Used for locked accounts, and for forgotten
 * passwords if the e-mail address is already known.
 */
export const HybrisResetScreen = withScreenStyle(HybrisReset, {
  theme: ScreenTheme.light,
  headerTitleScreen: ForgotPassword.RESET_PASSWORD,
});
