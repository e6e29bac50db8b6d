import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { appSettingsAlert, requestNotificationPermission } from '@/core/permissions';
import { rememberPerson } from '@/core/person';
import { showLoginPopoverModal } from '@/data/loginModal';
import { tr, trKeys } from '@/i18n';
import { ApiRequestStatus, getState, requestResult, useAppSelector } from '@/store';
import { setBrazeCustomAttribute } from '@/store/marketing';
import { showConfirmPopup } from '@/ui/popups';

const { Common, ProductDisplay, Settings } = trKeys;

/** A member is subscribed if their marketing profile has an attribute with the name of the campaign. */
const isSubscribed = (campaign: string) => Boolean(getState().user.data.brazeProfile?.customattributes?.[campaign]);

async function confirmSubscription(): Promise<boolean> {
  if (await requestNotificationPermission())
    return showConfirmPopup({
      message: tr.string(ProductDisplay.PUSH_NOTIFICATION_PROMPT),
      cancelText: tr.string(Common.CANCEL),
    });
  const title = tr.string(Settings.PUSH_NOTIFICATIONS_TITLE, { status: tr.string(Common.OFF) });
  appSettingsAlert(title, tr.string(Settings.PUSH_NOTIFICATIONS_MSG)).catch(ignore);
  return false;
}

/** Lets members subscribe to a notification for the start of a drop. */
export function useDropNotifications(componentId: string) {
  const [busyWith, setBusyWith] = useState('');
  const isMember = useAppSelector(({ user }) => Boolean(user.data.uid));
  const attributes = useAppSelector(({ user }) => user.data.brazeProfile?.customattributes);
  const request = useAppSelector((state) => requestResult(state, 'user', 'fetchBrazeProfile'));
  const isUnknown = request?.status === ApiRequestStatus.Initial || request?.status === ApiRequestStatus.Pending;

  async function subscribe(campaign: string) {
    const isSamePerson = rememberPerson();
    // A member who has just logged in may already have subscribed earlier.
    if (isSubscribed(campaign) || !(await confirmSubscription()) || !isSamePerson()) return;
    setBusyWith(campaign);
    await setBrazeCustomAttribute(campaign, true).catch(ignore);
    setBusyWith('');
  }

  return {
    isSubscribed: (campaign: string) => Boolean(attributes?.[campaign]),
    isLoading: (campaign: string) => isMember && (isUnknown || busyWith === campaign),
    notifyMe: (campaign: string) =>
      isMember
        ? subscribe(campaign)
        : showLoginPopoverModal(true, componentId, true, () => subscribe(campaign)).catch(ignore),
  };
}
