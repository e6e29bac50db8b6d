import { AnalyticsLocale } from '@/core/analytics';
import { bopisEnabled, giftCardEnabled, mySizeEnabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { LanguageWithFlag, openSetting, type Setting, SettingsList } from '@/features/account';
import { tr as texts, trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import { isSpecificRequestPending, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, SettingsStyles } from '@/ui/controls';
import { showFeedback } from '@/ui/links';
import * as handlers from './handlers';
import { PrivacyNotice } from './PrivacyNotice';
import { showPreferredStore } from './preferredStore';
import { VersionText } from './VersionText';

const ids = automation.id.AccountSettingsScreen;
const { Common, MySize, Settings } = trKeys;
const ignore = () => {};

type Given = { componentId: string; uid?: string; hasMySize: boolean; hasPickup: boolean; hasGiftCards: boolean };

const blocksOf = ({ componentId, uid, ...has }: Given): Record<string, Setting[]> => ({
  language: [
    {
      label: Settings.COUNTRY_LANGUAGE,
      onPress: openSetting(Settings.COUNTRY_LANGUAGE, 'LanguageSelectionScreen'),
      optionalElement: <LanguageWithFlag />,
      automationId: automation.id.AccountManagementScreen.CountryAndLanguage,
    },
  ],
  account: [
    {
      label: Settings.ACCOUNT_MANAGEMENT,
      onPress: handlers.showAccountManagement(componentId),
      automationId: ids.AccountManagement,
    },
    {
      label: MySize.MY_SIZE,
      isHidden: !has.hasMySize,
      isNotBuilt: true,
      onPress: () => handlers.showMySize().catch(ignore),
      automationId: ids.MySize,
    },
    {
      label: Settings.SHIPPING_INFORMATION,
      disabled: !uid,
      onPress: openSetting(Settings.SHIPPING_INFORMATION, 'ShippingDetailsScreen'),
      automationId: ids.ShippingInformation,
    },
    {
      label: Settings.PREFERRED_PICKUP_STORE,
      isHidden: !has.hasPickup,
      disabled: !uid,
      onPress: () => showPreferredStore().catch(ignore),
      automationId: ids.PreferredPickupStore,
    },
    {
      label: Settings.PAYMENT_METHODS,
      disabled: !uid,
      isNotBuilt: true,
      onPress: handlers.showPaymentMethods,
      automationId: ids.PaymentMethods,
    },
    {
      label: Settings.GIFT_CARDS,
      isHidden: !has.hasGiftCards,
      onPress: openSetting(Settings.GIFT_CARDS, 'GiftCardsScreen'),
      automationId: ids.GiftCards,
    },
  ],
  permissions: [
    {
      label: Settings.COMMUNICATION_SETTINGS,
      disabled: !uid,
      isNotBuilt: true,
      onPress: openSetting(Settings.COMMUNICATION_SETTINGS, 'EmailSettingsScreen'),
      automationId: ids.CommunicationSettings,
    },
    { label: Settings.NOTIFICATIONS, onPress: handlers.showNotificationSettings, automationId: ids.Notifications },
    { label: Settings.LOCATION_SERVICES, onPress: handlers.locationPress, automationId: ids.LocationServices },
    {
      label: Settings.APP_TRACKING_TRANSPARENCY,
      isHidden: device.os !== 'ios',
      onPress: handlers.showAppTrackingTransparencySettings,
      automationId: ids.AppTracking,
    },
  ],
  help: [
    {
      label: Settings.HELP_FAQ,
      onPress: () => handlers.showHelp(texts.string(Settings.HELP_URL, AnalyticsLocale)),
      automationId: ids.HelpAndFAQ,
    },
    { label: Settings.FEEDBACK, onPress: showFeedback, automationId: ids.Feedback },
    { label: Settings.TERMS_CONDITIONS, onPress: handlers.termsPress, automationId: ids.TermsAndConditions },
    { label: Settings.PRIVACY_POLICY, onPress: handlers.privacyPress, automationId: ids.PrivacyPolicy },
  ],
});

export function SettingsVKAContainer({ componentId }: { componentId: string }) {
  const tr = useTr();
  const uid = useAppSelector(({ user }) => user.data.uid);
  const isLeaving = useAppSelector((state) => isSpecificRequestPending(state, 'user', 'logoutUser'));
  const isInAmerica = useAppSelector(({ baseStore }) => baseStore.data.country?.isocode === 'US');
  const hasMySize = useAppSelector(mySizeEnabled);
  const hasPickup = useAppSelector(bopisEnabled);
  const hasGiftCards = useAppSelector(giftCardEnabled);

  return (
    <ScrollView style={styles.page} contentContainerStyle={[SettingsStyles.container, styles.content]}>
      {isInAmerica && <PrivacyNotice />}
      {Object.entries(blocksOf({ componentId, uid, hasMySize, hasPickup, hasGiftCards })).map(([name, settings]) => (
        <View key={name} style={styles.block}>
          <SettingsList settings={settings} />
        </View>
      ))}
      {uid && (
        <CTAButton
          preset={CTAButtonPreset.outlineLight}
          title={tr.string(Common.LOG_OUT)}
          loading={isLeaving}
          automationId={automation.id.LogOutScreen.LogOutButton}
          style={SettingsStyles.button}
          onDebouncedPress={() => handlers.handleLogout(uid)}
        />
      )}
      <VersionText />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: palette.lightGrey },
  content: { paddingBottom: 24 },
  block: { marginBottom: 32, borderTopWidth: 1, borderTopColor: palette.rulerGrey, backgroundColor: palette.white },
});
