import { onboardingQuizEnabled } from '@/core/featureFlags';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, FailureNotice } from '@/ui/controls';
import { goToLink } from '@/ui/links';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { track } from './analytics';
import { TasteSettings } from './TasteSettings';
import { useEmailSubscription } from './useEmailSubscription';

const testIds = automation.id.EmailSettingsScreen;
const texts = trKeys.EmailSettings;

function EmailSettings({ componentId }: { componentId: string }) {
  const tr = useTr();
  const subscription = useEmailSubscription();
  const hasQuiz = useAppSelector(onboardingQuizEnabled);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        <View style={styles.part}>
          <Text role="heading" aria-level={2} style={typography.header3} testID={testIds.EmailPreferencesTitle}>
            {tr.string(texts.EMAIL_PREFERENCES)}
          </Text>
          {subscription.failure ? (
            <FailureNotice error={subscription.failure} onRetry={subscription.load} />
          ) : (
            <Subscription subscription={subscription} />
          )}
        </View>
        {hasQuiz && <TasteSettings componentId={componentId} />}
      </ScrollView>
    </ScreenWrapper>
  );
}

function Subscription({ subscription }: { subscription: ReturnType<typeof useEmailSubscription> }) {
  const tr = useTr();

  function toggleSubscription() {
    track(subscription.isOn ? 'Email Unsubscribe Click' : 'Email Subscribe Click', { action_detail: 'account' });
    return subscription.change();
  }

  return (
    <>
      {subscription.isOn ? (
        <Text style={typography.paragraph} testID={testIds.TextIfSubscribed}>
          {tr.string(texts.EMAIL_PREFERENCES_DESCRIPTION_IF_SUBSCRIBED)}
        </Text>
      ) : (
        <Text style={typography.paragraph} testID={testIds.TextIfUnsubscribed}>
          {tr.string(texts.EMAIL_PREFERENCES_DESCRIPTION_IF_UNSUBSCRIBED)}
          {tr.string(texts.EMAIL_PREFERENCES_SEE)}
          <Text role="link" style={styles.link} testID={testIds.PrivacyPolicyLink} onPress={goToLink('PRIVACY')}>
            {tr.string(texts.EMAIL_PREFERENCES_URL_TEXT)}
          </Text>
          <Text testID={testIds.UnsubscribedText}>
            {tr.string(texts.EMAIL_PREFERENCES_DESCRIPTION_IF_UNSUBSCRIBED_2)}
          </Text>
        </Text>
      )}
      <CTAButton
        preset={CTAButtonPreset.secondary}
        title={tr.string(subscription.isOn ? texts.UNSUBSCRIBE : texts.SUBSCRIBE)}
        loading={subscription.isChanging}
        automationId={testIds.SubscribeOrUnsubscribeCTA}
        onDebouncedPress={toggleSubscription}
      />
    </>
  );
}

/** Lets members subscribe to marketing e-mails, and edit the quiz answers that decide what these e-mails show. */
export const EmailSettingsScreen = withScreenStyle(EmailSettings, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.EMAIL_SETTINGS,
});

const styles = StyleSheet.create({
  page: { paddingHorizontal: 24, paddingTop: 24, paddingBottom: 48, gap: 48 },
  part: { gap: 16 },
  link: { textDecorationLine: 'underline' },
});
