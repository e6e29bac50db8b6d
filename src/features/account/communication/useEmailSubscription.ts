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

/** Returns whether the member is on the mailing list for marketing e-mails, and a function that changes this. */
export function useEmailSubscription() {
  const dispatch = useAppDispatch();
  const status = useAppSelector(({ user }) => user.data.userEmailSettingsOptIn);
  const request = useAppSelector((state) => requestResult(state, 'user', 'getUserEmailSettingsOptInStatus'));
  const isOn = status === true;
  const [isChanging, setIsChanging] = useState(false);
  // The app loads the status when it starts, after a login and when it returns to the foreground, so this hook does not
  // load it when the screen opens. The server refuses this request for members who are not on the mailing list, so the
  // status is unknown only after a lost answer.
  const isUnknown = status === undefined && request?.status === ApiRequestStatus.Error && isAnswerLost(request.error);

  const load = () =>
    chainActionCreators().user.getUserEmailSettingsOptInStatus(dispatch, getState().user.data.customerId).catch(ignore);

  async function change() {
    if (isChanging) return;
    setIsChanging(true);
    const { customerId, uid = '' } = getState().user.data;
    const { getUserEmailSettingsOptInStatus, setUserEmailSettingsOptInStatus } = chainActionCreators().user;
    const optinvalue = !isOn;
    await setUserEmailSettingsOptInStatus(dispatch, { customerId, uid, optinvalue }).catch(async (error: unknown) => {
      // If the answer was lost, the change may still have been saved, so this loads the current status.
      await getUserEmailSettingsOptInStatus(dispatch, customerId).catch(ignore);
      if (isSubscribed() !== optinvalue) await showErrorPopup(error);
    });
    setIsChanging(false);
  }

  return {
    isOn,
    isChanging: isChanging || (status === undefined && request?.status === ApiRequestStatus.Pending),
    failure: isUnknown ? (request.error as VellsException) : undefined,
    load,
    change,
  };
}
