import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup } from '@/ui/popups';

const isSubscribed = () => getState().user.data.userEmailSettingsOptIn === true;

/** Whether a member gets our letters, as the mailing list says it, and the switch for that. */
export function useLetters() {
  const dispatch = useAppDispatch();
  const isOn = useAppSelector(({ user }) => user.data.userEmailSettingsOptIn === true);
  const [isChanging, setIsChanging] = useState(false);

  async function change() {
    if (isChanging) return;
    setIsChanging(true);
    const { customerId, uid = '' } = getState().user.data;
    const { getUserEmailSettingsOptInStatus, setUserEmailSettingsOptInStatus } = chainActionCreators().user;
    const optinvalue = !isOn;
    await setUserEmailSettingsOptInStatus(dispatch, { customerId, uid, optinvalue }).catch(async (error: unknown) => {
      // The answer may have got lost on the way back.
      await getUserEmailSettingsOptInStatus(dispatch, customerId).catch(ignore);
      if (isSubscribed() !== optinvalue) await showErrorPopup(error).catch(ignore);
    });
    setIsChanging(false);
  }

  return { isOn, isChanging, change };
}
