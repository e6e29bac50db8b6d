import { AnalyticsLocale } from '@/core/analytics';
import {
  createSettingOpener,
  LanguageWithFlag,
  type Setting,
  showLocationSettings,
  showNotificationSettings,
  showTrackingSettings,
} from '@/features/account';
import { tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { automation } from '@/ui/automation';
import { showFeedback } from '@/ui/links';
import * as handlers from './handlers';

const testIds = automation.id.AccountSettingsScreen;
const { CONTACT_US, MySize, Settings } = trKeys;

/** The rows that several editions share. Each edition takes the rows that it needs and overrides what differs. */
export const createSharedSettingsRows = (componentId: string, uid?: string) =>
  ({
    language: {
      label: Settings.COUNTRY_LANGUAGE,
      onPress: createSettingOpener(Settings.COUNTRY_LANGUAGE, 'LanguageSelectionScreen'),
      optionalElement: <LanguageWithFlag />,
      automationId: automation.id.AccountManagementScreen.CountryAndLanguage,
    },
    accountManagement: {
      label: Settings.ACCOUNT_MANAGEMENT,
      onPress: handlers.showAccountManagement(componentId),
      automationId: testIds.AccountManagement,
    },
    mySize: { label: MySize.MY_SIZE, onPress: handlers.showMySize, automationId: testIds.MySize },
    shipping: {
      label: Settings.SHIPPING_INFORMATION,
      disabled: !uid,
      onPress: createSettingOpener(Settings.SHIPPING_INFORMATION, 'ShippingDetailsScreen'),
      automationId: testIds.ShippingInformation,
    },
    payments: {
      label: Settings.PAYMENT_METHODS,
      disabled: !uid,
      onPress: createSettingOpener(Settings.PAYMENT_METHODS, 'PaymentMethodsScreen'),
      automationId: testIds.PaymentMethods,
    },
    notifications: {
      label: Settings.NOTIFICATIONS,
      onPress: showNotificationSettings,
      automationId: testIds.Notifications,
    },
    location: {
      label: Settings.LOCATION_SERVICES,
      onPress: showLocationSettings,
      automationId: testIds.LocationServices,
    },
    tracking: {
      label: Settings.APP_TRACKING_TRANSPARENCY,
      isHidden: device.os !== 'ios',
      onPress: showTrackingSettings,
      automationId: testIds.AppTracking,
    },
    help: {
      label: Settings.HELP_FAQ,
      onPress: () => handlers.showHelp(tr.string(Settings.HELP_URL, AnalyticsLocale)),
      automationId: testIds.HelpAndFAQ,
    },
    contactUs: {
      label: CONTACT_US.CONTACT_US,
      onPress: createSettingOpener(CONTACT_US.CONTACT_US, 'ContactUsScreen'),
      automationId: testIds.ContactUs,
    },
    feedback: { label: Settings.FEEDBACK, onPress: showFeedback, automationId: testIds.Feedback },
    terms: { label: Settings.TERMS_CONDITIONS, onPress: handlers.termsPress, automationId: testIds.TermsAndConditions },
    privacy: { label: Settings.PRIVACY_POLICY, onPress: handlers.privacyPress, automationId: testIds.PrivacyPolicy },
  }) satisfies Record<string, Setting>;
