import type { ReactNode } from 'react';
import { imgRes, SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { Image, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { openWebPage } from './openWebPage';

const testIds = automation.id.ContactUsScreen;
const { CONTACT_US, Settings } = trKeys;

const openLink = (address: string) => void links.open(address).catch(() => {});

type ContactOptionProps = {
  icon: ReactNode;
  title: string;
  automationId: string;
  onPress: () => void;
  children?: ReactNode;
};

const ContactOption = ({ icon, title, automationId, onPress, children }: ContactOptionProps) => (
  <View style={styles.way}>
    {icon}
    <CTAButton
      preset={CTAButtonPreset.outlineLight}
      title={title}
      automationId={automationId}
      style={styles.button}
      onDebouncedPress={onPress}
    />
    {children}
  </View>
);

/**
 * The contact page in India: a help page, an e-mail form, a phone number, and the office for complaints about personal
 * data.
 */
export function ContactUsMerak() {
  const tr = useTr();
  const preferences = useAppSelector(({ baseStore }) => baseStore.data.sitePreferencesforAMAmarket);
  const phone = preferences?.c_customerCarePhoneNumber;
  const email = tr.string(CONTACT_US.GRIEVANCE_EMAIL);
  const page = (url: string, headerTitle: string, event: string) => () => openWebPage({ url, headerTitle }, event);
  const [help, write] = [tr.string(CONTACT_US.HELP_CENTER), tr.string(CONTACT_US.EMAIL_US)];
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <ContactOption
        icon={<Image source={imgRes.contactUsHelp} accessible={false} style={styles.icon} />}
        title={help}
        automationId={testIds.HelpCenterCTA}
        onPress={page(tr.string(Settings.HELP_URL), help, 'Help Center Open')}
      />
      <ContactOption
        icon={<SvgRes.ContactUsEmail aria-hidden width={64} height={64} />}
        title={write}
        automationId={testIds.EmailUsCTA}
        onPress={page(preferences?.c_zendeskContactUsURL ?? '', write, 'Email Us Open')}
      />
      {Boolean(phone) && (
        <ContactOption
          icon={<SvgRes.ContactUsCall aria-hidden width={64} height={64} />}
          title={tr.string(CONTACT_US.CALL_US)}
          automationId={testIds.CallUsCTA}
          onPress={() => openLink(`tel:${phone}`)}
        >
          <Text style={styles.hours}>
            {`${tr.string(CONTACT_US.CONTACT_DAYS)}:${tr.string(CONTACT_US.CONTACT_TIMING)}`}
          </Text>
          <Text style={typography.meta}>{phone}</Text>
        </ContactOption>
      )}
      <View style={styles.office}>
        <Text style={typography.meta} testID={testIds.GrievanceText}>
          {tr.string(CONTACT_US.GRIEVANCE_TEXT)}
        </Text>
        <Touchable role="link" hitSlop={12} onPress={() => openLink(`mailto:${email}`)}>
          <Text style={styles.link}>{`Email: ${email}`}</Text>
        </Touchable>
        <Text style={typography.meta}>{`Address: ${tr.string(CONTACT_US.GRIEVANCE_CONTACT_ADDRESS)}`}</Text>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', padding: 24, gap: 32 },
  way: { alignItems: 'center', gap: 12 },
  icon: { width: 64, height: 64 },
  button: { width: 200 },
  hours: { ...typography.meta, color: palette.grey },
  office: { gap: 12, marginTop: 48 },
  link: { ...typography.meta, textDecorationLine: 'underline' },
});
