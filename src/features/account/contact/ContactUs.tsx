import { AnalyticsLocale } from '@/core/analytics';
import { sendNamedEvent } from '@/core/analytics/send';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type TextKey, tr as texts, trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { createChatScript, getInAppChatUrl, getWhatsappDeepLink } from './chat';
import { openWebPage } from './openWebPage';

const testIds = automation.id.ContactUsScreen;
const { CONTACT_US } = trKeys;

const trackChannel = (label: TextKey) =>
  sendNamedEvent('Contact Us CTA', { link_id: texts.string(label, AnalyticsLocale) });

function openWhatsapp() {
  trackChannel(CONTACT_US.WHATSAPP);
  const link = getWhatsappDeepLink();
  if (!link) return;
  links.open(link).catch(() => sendNamedEvent('Error Message', { error_message: 'Unable to open whatsapp' }));
}

/** The contact page in the Americas and Europe. A virtual assistant answers, in the app or on WhatsApp. */
export function ContactUs() {
  const tr = useTr();

  async function openChat() {
    trackChannel(CONTACT_US.IN_APP);
    const url = getInAppChatUrl();
    if (!url) return;
    openWebPage({ url, headerTitle: tr.string(CONTACT_US.CHAT), js: await createChatScript() }, 'Contact Us Chat Open');
  }

  return (
    <ScrollView contentContainerStyle={styles.page}>
      <View style={styles.frame}>
        <SvgRes.ContactUsChat aria-hidden width={64} height={64} testID={testIds.Image} />
        <Text role="heading" aria-level={2} style={typography.header4} testID={testIds.VirtualAssistant}>
          {tr.string(CONTACT_US.VIRTUAL_ASSISTANT)}
        </Text>
        <View style={styles.buttons}>
          <CTAButton
            preset={CTAButtonPreset.secondary}
            title={tr.string(CONTACT_US.IN_APP)}
            automationId={testIds.InAppCTA}
            style={styles.button}
            onDebouncedPress={openChat}
          />
          <CTAButton
            preset={CTAButtonPreset.secondary}
            title={tr.string(CONTACT_US.WHATSAPP)}
            automationId={testIds.WhatsappCTA}
            style={styles.button}
            onDebouncedPress={openWhatsapp}
          />
        </View>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 24 },
  frame: { alignItems: 'center', gap: 16, padding: 16, borderWidth: 1, borderColor: palette.rulerGrey },
  // The buttons wrap on narrow phones and with large text.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 12 },
  button: { minWidth: 140, flexGrow: 1 },
});
