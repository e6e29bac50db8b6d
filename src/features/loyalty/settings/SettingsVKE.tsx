import { isCommerceEnabled, isLoyaltyEnabled } from '@/core/appType';
import { contactUsEnabled, mySizeEnabled, shipToAddress } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { createSettingOpener, showNotificationSettings, trackSettingOpened } from '@/features/account';
import { tr, trKeys } from '@/i18n';
import { Text } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { SettingsStyles } from '@/ui/controls';
import { getHelpFaqLanguage } from '@/ui/links';
import { isSignedIn } from '../isSignedIn';
import { createSharedSettingsRows } from './createSharedSettingsRows';
import { showHelp } from './handlers';
import { SettingsPage } from './SettingsPage';

const testIds = automation.id.AccountSettingsScreen;
const { DYNAMIC_LINKS, FindMyStore, Settings } = trKeys;

function openStoreFinder() {
  trackSettingOpened(Settings.PREFERRED_PICKUP_STORE);
  const passProps = { headerTitle: tr.string(FindMyStore.FIND_MY_STORE) };
  navShowModal({ name: 'FindMyStoreScreen', passProps }).catch(() => {});
}

/** Shortens the name of a store, because the settings row has little room beside its own label. */
export const shortenLabel = (label: string) => (label.length > 15 ? `${label.slice(0, 15)}...` : label);

function PreferredStore() {
  const label = useAppSelector(({ stores, user }) => {
    const code = user.data.loyaltyProfile?.PreferredStore;
    return code && stores?.data.stores.find(({ StoreCode }) => StoreCode === code)?.StoreLabel;
  });
  return label ? <Text style={SettingsStyles.selection}>{shortenLabel(label)}</Text> : null;
}

/**
 * Returns the handler for the row with the communication preferences. Without the loyalty programme, there are no
 * e-mails to choose from, so the row opens only the notification settings.
 */
const getCommunicationHandler = (hasProgramme: boolean) =>
  hasProgramme
    ? createSettingOpener(Settings.COMMUNICATION_SETTINGS, 'CommunicationPreferencesScreen')
    : showNotificationSettings;

export function SettingsVKEContainer({ componentId }: { componentId: string }) {
  const uid = useAppSelector(({ user }) => user.data.uid);
  const canLogOut = useAppSelector(isSignedIn);
  const hasShop = useAppSelector(isCommerceEnabled);
  const hasProgramme = useAppSelector(isLoyaltyEnabled);
  const hasDelivery = useAppSelector(shipToAddress);
  const hasMySize = useAppSelector(mySizeEnabled);
  const hasContact = useAppSelector(contactUsEnabled);
  const rows = createSharedSettingsRows(componentId, uid);
  const preferredStore = {
    label: Settings.PREFERRED_STORE,
    isHidden: !hasProgramme,
    disabled: !uid,
    onPress: openStoreFinder,
    optionalElement: <PreferredStore />,
    automationId: testIds.PreferredPickupStore,
  };
  const communication = {
    label: Settings.COMMUNICATION_PREFERENCES,
    onPress: getCommunicationHandler(hasProgramme),
    automationId: testIds.CommunicationSettings,
  };
  const help = {
    ...rows.help,
    onPress: () => showHelp(tr.string(DYNAMIC_LINKS.HELP, { language: getHelpFaqLanguage() })),
  };

  return (
    <SettingsPage
      blocks={{
        language: [rows.language],
        account: [
          rows.accountManagement,
          { ...rows.mySize, isHidden: !hasMySize, disabled: !uid },
          { ...rows.shipping, isHidden: !hasShop || !hasDelivery },
          { ...rows.payments, isHidden: !hasShop },
        ],
        permissions: [preferredStore, communication, rows.location, rows.tracking],
        help: [help, { ...rows.contactUs, isHidden: !hasContact }, rows.terms, rows.privacy],
      }}
      canLogOut={canLogOut}
    />
  );
}
