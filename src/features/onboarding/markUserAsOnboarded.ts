import { chainActionCreators, type Dispatch, getState } from '@/store';

/**
 * Saves in the background that the member has seen the onboarding questions. If this fails, the questions appear again
 * later.
 */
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
