import { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { chainActionCreators, getState } from '@/store';
import { dispatch } from './dispatch';

/** A member whose token could not be renewed at the start is still one: what is asked for him renews it. */
export async function isGuest() {
  const client = VellsClient.getInstance();
  return client.isGuestUser() && (client.hasHybrisAuthInfo() || !(await credentialStore.getRefreshToken()));
}

/** Who is signed in, also while his record is on its way or out of reach. */
export async function getMemberId(): Promise<string | undefined> {
  const { uid } = getState().user.data;
  if (uid || (await isGuest())) return uid;
  await chainActionCreators()
    .user.fetchUser(dispatch)
    .catch(() => {});
  return getState().user.data.uid ?? credentialStore.getUsername();
}
