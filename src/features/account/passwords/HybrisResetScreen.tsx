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
import { useVisit } from '../form/useVisit';
import { leaveForLetter } from './leaveForLetter';
import { passwordStyles } from './styles';

const { ChangePassword, ForgotPassword } = trKeys;

type Props = { componentId: string; info?: ReactNode; email: string };

function HybrisReset({ info, email }: Props) {
  const tr = useTr();
  const resend = tr.string(ChangePassword.RESEND_EMAIL);
  const getVisit = useVisit();
  const [hasFailed, setHasFailed] = useState(false);

  async function sendEmail() {
    trackLogin('Login Interaction', { action_details: 'resend email', login_flow: 'hybris', reset_flow: 'locked' });
    const { isOver } = getVisit();
    await credentialStore.setLoginEmail(email);
    try {
      await vellsDataSource.resetPassword.resetUserPassword({ email });
    } catch (error) {
      setHasFailed(true);
      return void showErrorPopup(error);
    }
    setHasFailed(false);
    // Whoever was asked to sign in again has one. Who has gone back may have signed in meanwhile, and stays so.
    const isLeaving = !isOver() && Boolean(await credentialStore.getRefreshToken());
    // What this page says goes with it.
    const { EMAIL_VERIFY, RESET_PASSWORD_EMAIL } = ChangePassword;
    ToastNotification(tr.string(isLeaving ? EMAIL_VERIFY : RESET_PASSWORD_EMAIL, { email }));
    if (isLeaving) await leaveForLetter(email);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen comes
  useEffect(() => void sendEmail(), []);

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={[LoginScreenStyles.form, passwordStyles.content]}>
        {/* It says that the letter is on its way. */}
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

/** For a locked account: the letter with the link to a new password is on its way when this shows. */
export const HybrisResetScreen = withScreenStyle(HybrisReset, {
  theme: ScreenTheme.light,
  headerTitleScreen: ForgotPassword.RESET_PASSWORD,
});
