import { ignore } from '@/core/ignore';
import { navDismissOrPop } from '@/core/navigation';
import { typography } from '@/design/theme';
import { env } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const testIds = automation.id.DeteleAccountScreen;
const { Common, Settings } = trKeys;

/** Opens the web form for requests about personal data in the browser. */
function openPrivacyForm() {
  const { site, organisationId, formId } = env.app.privacyForm;
  links.open(`${site}/webform/${organisationId}/${formId}`).catch(ignore);
}

function AccountDelete({ componentId }: { componentId: string }) {
  const tr = useTr();
  const uid = useAppSelector(({ user }) => user.data.uid);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        <Text role="heading" aria-level={2} style={styles.question} testID={testIds.AreYouSure}>
          {tr.string(Settings.DELETE_CONFIRM_MESSAGE)}
        </Text>
        <View style={styles.texts} testID={testIds.DeleteDesc}>
          <Text style={typography.meta} testID={testIds.DeleteDescOne}>
            {tr.string(Settings.DELETE_CONFIRM_DESC_1)}
          </Text>
          <Text style={typography.meta} testID={testIds.DeleteDescTwo}>
            {tr.string(Settings.DELETE_CONFIRM_DESC_2)}
          </Text>
          <Text style={typography.meta} testID={testIds.DeleteDescThree}>
            {tr.string(Settings.DELETE_CONFIRM_DESC_3)}
            <Text style={typography.metaBold}>{uid}</Text>
            {tr.string(Settings.DELETE_CONFIRM_DESC_4)}
          </Text>
        </View>
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(Settings.DELETE_CONFIRM_CTA)}
          automationId={testIds.DeleteRequestCTA}
          onDebouncedPress={openPrivacyForm}
        />
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={tr.string(Common.CANCEL).toUpperCase()}
          accessibilityLabel={tr.string(Common.CANCEL)}
          automationId={testIds.CancelCTA}
          onDebouncedPress={() => void navDismissOrPop({ componentId, navTransitionType: 'showModal' }).catch(ignore)}
        />
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Explains what is deleted with an account, before the member requests it. */
export const AccountDeleteScreen = withScreenStyle(AccountDelete, {
  theme: ScreenTheme.light,
  headerTitleScreen: Settings.DELETE_ACCOUNT,
});

const styles = StyleSheet.create({
  page: { flexGrow: 1, width: '90%', alignSelf: 'center', paddingTop: 32, paddingBottom: 36, gap: 12 },
  question: { ...typography.header2, textAlign: 'center', marginBottom: 12 },
  texts: { flexGrow: 1, gap: 16, paddingBottom: 24 },
});
