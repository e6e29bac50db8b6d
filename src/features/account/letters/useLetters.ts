import { useEffect, useEffectEvent, useState } from 'react';
import { isAnswerLost, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';

const isSubscribed = () => getState().user.data.userEmailSettingsOptIn === true;

/** Whether a member gets our letters, as the mailing list says it, and the switch for that. */
export function useLetters() {
  const dispatch = useAppDispatch();
  const status = useAppSelector(({ user }) => user.data.userEmailSettingsOptIn);
  const isOn = status === true;
  const [isChanging, setIsChanging] = useState(false);
  /** Nobody can tell. Whom the list doesn't know gets none, and can ask for them. */
  const [failure, setFailure] = useState<VellsException>();

  async function read() {
    const { customerId, uid, userEmailSettingsOptIn } = getState().user.data;
    if (!uid || userEmailSettingsOptIn !== undefined) return;
    setFailure(undefined);
    setIsChanging(true);
    await chainActionCreators()
      .user.getUserEmailSettingsOptInStatus(dispatch, customerId)
      .catch((error) => isAnswerLost(error) && setFailure(error));
    setIsChanging(false);
  }
  const arrive = useEffectEvent(read);
  // The mailing list may not have answered when the app started, and whoever gets letters must be able to stop them.
  useEffect(() => void arrive(), []);

  async function change() {
    if (isChanging) return;
    setIsChanging(true);
    const { customerId, uid = '' } = getState().user.data;
    const { getUserEmailSettingsOptInStatus, setUserEmailSettingsOptInStatus } = chainActionCreators().user;
    const optinvalue = !isOn;
    await setUserEmailSettingsOptInStatus(dispatch, { customerId, uid, optinvalue }).catch(async (error: unknown) => {
      // The answer may have got lost on the way back.
      await getUserEmailSettingsOptInStatus(dispatch, customerId).catch(ignore);
      if (isSubscribed() !== optinvalue) await showErrorPopup(error);
    });
    setIsChanging(false);
  }

  return { isOn, isChanging, failure: status === undefined ? failure : undefined, read, change };
}
