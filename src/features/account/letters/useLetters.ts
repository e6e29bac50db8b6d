import { useState } from 'react';
import { isAnswerLost, type VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import {
  ApiRequestStatus,
  chainActionCreators,
  getState,
  requestResult,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import { showErrorPopup } from '@/ui/popups';

const isSubscribed = () => getState().user.data.userEmailSettingsOptIn === true;

/** Whether a member gets our e-mails, as the mailing list says, and the switch for it. */
export function useLetters() {
  const dispatch = useAppDispatch();
  const status = useAppSelector(({ user }) => user.data.userEmailSettingsOptIn);
  const request = useAppSelector((state) => requestResult(state, 'user', 'getUserEmailSettingsOptInStatus'));
  const isOn = status === true;
  const [isChanging, setIsChanging] = useState(false);
  // The app reads the status whenever it comes to the front. A refusal means that the list does not know the member.
  const isUnknown = status === undefined && request?.status === ApiRequestStatus.Error && isAnswerLost(request.error);

  const read = () =>
    chainActionCreators().user.getUserEmailSettingsOptInStatus(dispatch, getState().user.data.customerId).catch(ignore);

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

  return {
    isOn,
    isChanging: isChanging || (status === undefined && request?.status === ApiRequestStatus.Pending),
    failure: isUnknown ? (request.error as VellsException) : undefined,
    read,
    change,
  };
}
