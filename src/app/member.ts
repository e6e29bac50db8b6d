import { VellsClient } from '@/core/client';
import { chainActionCreators, getState } from '@/store';
import { dispatch } from '../dispatch';

/** Who is signed in. Just after a start the session is there before the member's record is. */
export async function getMemberId(): Promise<string | undefined> {
  const { uid } = getState().user.data;
  if (uid || VellsClient.getInstance().isGuestUser()) return uid;
  await chainActionCreators()
    .user.fetchUser(dispatch)
    .catch(() => {});
  return getState().user.data.uid;
}
