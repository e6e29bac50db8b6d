import { bopisEnabled, giftCardEnabled, mySizeEnabled } from '@/core/featureFlags';
import { createSettingOpener } from '@/features/account';
import { trKeys } from '@/i18n';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { goToLink } from '@/ui/links';
import { isSignedIn } from '../isSignedIn';
import { createSharedSettingsRows } from './createSharedSettingsRows';
import { PrivacyNotice } from './PrivacyNotice';
import { showPreferredStore } from './preferredStore';
import { SettingsPage } from './SettingsPage';

const testIds = automation.id.AccountSettingsScreen;
const { Settings } = trKeys;

export function SettingsVKAContainer({ componentId }: { componentId: string }) {
  const uid = useAppSelector(({ user }) => user.data.uid);
  const canLogOut = useAppSelector(isSignedIn);
  const isInAmerica = useAppSelector(({ baseStore }) => baseStore.data.country?.isocode === 'US');
  const hasMySize = useAppSelector(mySizeEnabled);
  const hasPickup = useAppSelector(bopisEnabled);
  const hasGiftCards = useAppSelector(giftCardEnabled);
  const rows = createSharedSettingsRows(componentId, uid);
  const preferredStore = {
    label: Settings.PREFERRED_PICKUP_STORE,
    isHidden: !hasPickup,
    disabled: !uid,
    onPress: showPreferredStore,
    automationId: testIds.PreferredPickupStore,
  };
  const giftCards = {
    label: Settings.GIFT_CARDS,
    isHidden: !hasGiftCards,
    onPress: createSettingOpener(Settings.GIFT_CARDS, 'GiftCardsScreen'),
    automationId: testIds.GiftCards,
  };
  const communication = {
    label: Settings.COMMUNICATION_SETTINGS,
    disabled: !uid,
    onPress: createSettingOpener(Settings.COMMUNICATION_SETTINGS, 'EmailSettingsScreen'),
    automationId: testIds.CommunicationSettings,
  };

  return (
    <SettingsPage
      // Some states, such as California, require a visible way to object to the sale of personal data.
      notice={isInAmerica && <PrivacyNotice onPress={goToLink('OPT_OUT')} />}
      blocks={{
        language: [rows.language],
        account: [
          rows.accountManagement,
          { ...rows.mySize, isHidden: !hasMySize },
          rows.shipping,
          preferredStore,
          rows.payments,
          giftCards,
        ],
        permissions: [communication, rows.notifications, rows.location, rows.tracking],
        help: [rows.help, rows.feedback, rows.terms, rows.privacy],
      }}
      canLogOut={canLogOut}
    />
  );
}
