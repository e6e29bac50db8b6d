import { AnalyticsLocale } from '@/core/analytics';
import {
  LanguageWithFlag,
  openSetting,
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

const ids = automation.id.AccountSettingsScreen;
const { CONTACT_US, MySize, Settings } = trKeys;

/** The rows that several editions share. Each edition takes the rows that it needs and overrides what differs. */
export const sharedRows = (componentId: string, uid?: string) =>
  ({
    language: {
      label: Settings.COUNTRY_LANGUAGE,
      onPress: openSetting(Settings.COUNTRY_LANGUAGE, 'LanguageSelectionScreen'),
      optionalElement: <LanguageWithFlag />,
      automationId: automation.id.AccountManagementScreen.CountryAndLanguage,
    },
    accountManagement: {
      label: Settings.ACCOUNT_MANAGEMENT,
      onPress: handlers.showAccountManagement(componentId),
      automationId: ids.AccountManagement,
    },
    mySize: { label: MySize.MY_SIZE, onPress: handlers.showMySize, automationId: ids.MySize },
    shipping: {
      label: Settings.SHIPPING_INFORMATION,
      disabled: !uid,
      onPress: openSetting(Settings.SHIPPING_INFORMATION, 'ShippingDetailsScreen'),
      automationId: ids.ShippingInformation,
    },
    payments: {
      label: Settings.PAYMENT_METHODS,
      disabled: !uid,
      onPress: openSetting(Settings.PAYMENT_METHODS, 'PaymentMethodsScreen'),
      automationId: ids.PaymentMethods,
    },
    notifications: {
      label: Settings.NOTIFICATIONS,
      onPress: showNotificationSettings,
      automationId: ids.Notifications,
    },
    location: {
      label: Settings.LOCATION_SERVICES,
      onPress: showLocationSettings,
      automationId: ids.LocationServices,
    },
    tracking: {
      label: Settings.APP_TRACKING_TRANSPARENCY,
      isHidden: device.os !== 'ios',
      onPress: showTrackingSettings,
      automationId: ids.AppTracking,
    },
    help: {
      label: Settings.HELP_FAQ,
      onPress: () => handlers.showHelp(tr.string(Settings.HELP_URL, AnalyticsLocale)),
      automationId: ids.HelpAndFAQ,
    },
    contactUs: {
      label: CONTACT_US.CONTACT_US,
      onPress: openSetting(CONTACT_US.CONTACT_US, 'ContactUsScreen'),
      automationId: ids.ContactUs,
    },
    feedback: { label: Settings.FEEDBACK, onPress: showFeedback, automationId: ids.Feedback },
    terms: { label: Settings.TERMS_CONDITIONS, onPress: handlers.termsPress, automationId: ids.TermsAndConditions },
    privacy: { label: Settings.PRIVACY_POLICY, onPress: handlers.privacyPress, automationId: ids.PrivacyPolicy },
  }) satisfies Record<string, Setting>;
