import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { goToLink, Links, trackAccountSettingsNavigation } from '@/ui/links';
import { CheckoutStyles } from '@/ui/styles';

const texts = trKeys.Checkout;

/** The terms that Indian shoppers accept when they order. */
export function PaymentPrivacyInfo() {
  const tr = useTr();
  const link = (text: string, name: string, open: () => unknown) => (
    <Text
      role="link"
      style={styles.link}
      onPress={() => {
        trackAccountSettingsNavigation('Account settings', name);
        open();
      }}
    >
      {text}
    </Text>
  );
  return (
    <Text style={styles.notice}>
      {tr.string(texts.PAYMENT_NOTICE_TEXT)}
      {link(tr.string(texts.TERMS_OF_USE), tr.string(trKeys.TermsOfUse.TITLE), goToLink(Links.TERMS_OF_USE))}
      {tr.string(texts.PAYMENT_NOTICE_AND)}
      {link(tr.string(texts.PRIVACY_POLICY), tr.string(trKeys.Settings.PRIVACY_POLICY), goToLink(Links.PRIVACY))}
      {tr.string(texts.PAYMENT_NOTICE_INFO)}
    </Text>
  );
}

const styles = StyleSheet.create({
  notice: { ...CheckoutStyles.textNotice, paddingHorizontal: 24, paddingVertical: 12 },
  link: { textDecorationLine: 'underline' },
});
