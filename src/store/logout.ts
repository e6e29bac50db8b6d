import { removeEGiftCardFormData } from '@/commerce/giftCards';
import { flushAndResetAnalytics, getGlobalProperties, identifyWithEvent, trackWithEvent } from '@/core/analytics';
import { runtime } from '@/core/runtime';
import { chainActionCreators } from './chains';

/** `isForced`: not the member's wish, but what a new password asks for. */
export async function handleLogout(uid: string, isForced: boolean) {
  // As long as they are the member's.
  const properties = getGlobalProperties();
  await chainActionCreators()
    .user.logoutUser(runtime.dispatch)
    .catch(() => {});
  try {
    await identifyWithEvent(uid, { manual_logout: isForced ? 0 : 1 });
    await trackWithEvent('Logout', { ...properties, action_detail: isForced ? 'forced' : 'manual' });
    await flushAndResetAnalytics();
  } finally {
    await removeEGiftCardFormData();
  }
}
