import { vellsDataSource } from '@/data';
import { stage } from '@/platform/stage';
import { actionCreators, createReduxStore } from '@/store';
import * as popups from '@/ui/popups';
import { dispatch } from './dispatch';
import { watchAppState } from './foreground';

jest.mock('@/ui/popups', () => ({ showErrorPopup: jest.fn() }));
jest.mock('./userData', () => ({ fetchUserDataForAppLaunchOrResume: jest.fn() }));

const showErrorPopup = jest.mocked(popups.showErrorPopup);
const { fetchUserDataForAppLaunchOrResume: refresh } = jest.requireMock<{
  fetchUserDataForAppLaunchOrResume: jest.Mock;
}>('./userData');
const fetchMaintenance: jest.SpyInstance<Promise<unknown>> = jest.spyOn(vellsDataSource.cms, 'fetchMaintenance');
const saveAbandonment = jest.spyOn(vellsDataSource.abandonment, 'saveAbandonment');

const recordWithoutUpgrade = {
  entries: [{ configuration: { forced_version: '1.0.0', soft_upgrade_version: '1.0.0' }, user_message: {} }],
};

const changeAppStatus = async (...statuses: string[]) => {
  for (const status of statuses) stage.emit('device', 'appState', status);
  await new Promise((resolve) => setTimeout(resolve));
};

beforeAll(() => void watchAppState());
beforeEach(() => {
  createReduxStore();
  jest.clearAllMocks();
  refresh.mockResolvedValue(undefined);
});

test('a return from the background refreshes the data, but closing a system dialog does not', async () => {
  await changeAppStatus('inactive', 'active');
  expect(refresh).not.toHaveBeenCalled();
  await changeAppStatus('inactive', 'background', 'active');
  expect(refresh).toHaveBeenCalledTimes(1);
  expect(showErrorPopup).not.toHaveBeenCalled();
});

test('if the shopper returns to the app without a connection, no error is shown', async () => {
  refresh.mockRejectedValue({ errorType: 'NetworkError' });
  fetchMaintenance.mockRejectedValue({ errorType: 'NetworkError' });
  await changeAppStatus('background', 'active');
  await changeAppStatus('background', 'active');
  expect(refresh).toHaveBeenCalledTimes(2);
  expect(showErrorPopup).not.toHaveBeenCalled();
});

test('if the refresh fails although there is a connection, an error popup opens, but never a second one over it', async () => {
  refresh.mockRejectedValue(new Error('broken'));
  fetchMaintenance.mockResolvedValue(recordWithoutUpgrade);
  let close = () => {};
  showErrorPopup.mockReturnValue(
    new Promise((resolve) => {
      close = resolve as () => void;
    }),
  );
  await changeAppStatus('background', 'active');
  await changeAppStatus('background', 'active');
  expect(showErrorPopup).toHaveBeenCalledTimes(1);
  close();
  await changeAppStatus();
  await changeAppStatus('background', 'active');
  expect(showErrorPopup).toHaveBeenCalledTimes(2);
});

test('products that the shopper viewed but did not buy are reported to the shop once each time the shopper leaves the app', async () => {
  saveAbandonment.mockResolvedValue(undefined);
  await changeAppStatus('background', 'active');
  expect(saveAbandonment).not.toHaveBeenCalled();
  actionCreators.abandonment.setAbanonmentPDP(dispatch, ['P1']);
  await changeAppStatus('inactive', 'background', 'active');
  expect(saveAbandonment).toHaveBeenCalledTimes(1);
});
