import { chainActionCreators, type Dispatch, getState } from '@/store';

/** Runs in the background. If it fails, the member is asked the onboarding questions again another time. */
export function markUserAsOnboarded(dispatch: Dispatch): void {
  const { user, memberDetails } = getState();
  const { customerId, preferences, uid } = user.data;
  if (!customerId) return;
  chainActionCreators()
    .user.saveUser(dispatch, {
      customerId,
      preferences: { ...preferences },
      uid,
      onBoarded: true,
      consumerId: memberDetails?.data.consumerId,
      optIn: user.data.userEmailSettingsOptIn,
      personalizedOffer: false,
    })
    .catch(() => {});
}
