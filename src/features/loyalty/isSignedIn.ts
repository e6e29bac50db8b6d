import { VellsClient } from '@/core/client';
import { ApiRequestStatus, type RootState, requestResult } from '@/store';

/** Also while the member's record is on its way, and when it cannot be read: only members have one. */
export function isSignedIn(state: RootState): boolean {
  const status = requestResult(state, 'user', 'fetchUser')?.status;
  return (
    Boolean(state.user.data.uid) ||
    !VellsClient.getInstance().isGuestUser() ||
    status === ApiRequestStatus.Pending ||
    status === ApiRequestStatus.Error
  );
}
