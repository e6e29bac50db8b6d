import { VellsClient } from '@/core/client';
import { ApiRequestStatus, type RootState, requestResult } from '@/store';

/** True even before the member's record is loaded, or if loading fails, because only members have a record. */
export function isSignedIn(state: RootState): boolean {
  const status = requestResult(state, 'user', 'fetchUser')?.status;
  return (
    Boolean(state.user.data.uid) ||
    !VellsClient.getInstance().isGuestUser() ||
    status === ApiRequestStatus.Pending ||
    status === ApiRequestStatus.Error
  );
}
