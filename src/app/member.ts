import { credentialStore } from '@/core/credentialStore';
import { isGuest } from '@/data/session';
import { chainActionCreators, getState } from '@/store';
import { dispatch } from './dispatch';

/** Resolves to the id of the signed-in member, even if the member's data is still loading or cannot be loaded. */
export async function getMemberId(): Promise<string | undefined> {
  const { uid } = getState().user.data;
  if (uid || (await isGuest())) return uid;
  await chainActionCreators()
    .user.fetchUser(dispatch)
    .catch(() => {});
  return getState().user.data.uid ?? credentialStore.getUsername();
}
