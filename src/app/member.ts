import { credentialStore } from '@/core/credentialStore';
import { isGuest } from '@/data/session';
import { chainActionCreators, getState } from '@/store';
import { dispatch } from './dispatch';

/** Who is signed in, also while his record is on its way or out of reach. */
export async function getMemberId(): Promise<string | undefined> {
  const { uid } = getState().user.data;
  if (uid || (await isGuest())) return uid;
  await chainActionCreators()
    .user.fetchUser(dispatch)
    .catch(() => {});
  return getState().user.data.uid ?? credentialStore.getUsername();
}
