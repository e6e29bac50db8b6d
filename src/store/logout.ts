import { getGlobalProperties } from '@/core/analytics';
import { trackLogout } from '@/core/analytics/account';
import { runtime } from '@/core/runtime';
import { chainActionCreators } from './chains';

/** `isForced` is true if the app logs the member out, after a request for a new password. Analytics reports it. */
export async function handleLogout(uid: string, isForced: boolean) {
  // The properties must be read before the log-out, while they still describe the member.
  const properties = getGlobalProperties();
  await chainActionCreators()
    .user.logoutUser(runtime.dispatch)
    .catch(() => {});
  const action_detail = isForced ? 'forced' : 'manual';
  await trackLogout(uid, { manual_logout: isForced ? 0 : 1 }, { ...properties, action_detail });
}
