import { VellsClient } from '@/core/client';
import { ApiRequestStatus, type RootState, requestResult } from '@/store';

/**
 * Returns true for members. While the member's record is loading, or after loading has failed, the result is also true,
 * because the app requests this record only for members.
 */
export function isSignedIn(state: RootState): boolean {
  const status = requestResult(state, 'user', 'fetchUser')?.status;
  return (
    Boolean(state.user.data.uid) ||
    !VellsClient.getInstance().isGuestUser() ||
    status === ApiRequestStatus.Pending ||
    status === ApiRequestStatus.Error
  );
}
