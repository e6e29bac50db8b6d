import { getGlobalProperties } from '@/core/analytics';
import { trackLogout } from '@/core/analytics/account';
import { runtime } from '@/core/runtime';
import { chainActionCreators } from './chains';

/** `isForced`: not the member's wish, but what a new password asks for. */
export async function handleLogout(uid: string, isForced: boolean) {
  // As long as they are the member's.
  const properties = getGlobalProperties();
  await chainActionCreators()
    .user.logoutUser(runtime.dispatch)
    .catch(() => {});
  const action_detail = isForced ? 'forced' : 'manual';
  await trackLogout(uid, { manual_logout: isForced ? 0 : 1 }, { ...properties, action_detail });
}
