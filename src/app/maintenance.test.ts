import { NavigationService } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { device } from '@/platform/device';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { checkForMaintenance, isUpgradeRequired, startMaintenanceLoop } from './maintenance';

const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('1');
const fetchMaintenance: jest.SpyInstance<Promise<unknown>> = jest.spyOn(vellsDataSource.cms, 'fetchMaintenance');

beforeEach(() => {
  jest.clearAllMocks();
  jest.replaceProperty(device, 'appVersion', '6.10.1');
  NavigationService.currentScreen = '';
});

const createMaintenanceRecord = (forced_version: string, soft_upgrade_version: string) => ({
  entries: [
    { configuration: { forced_version, soft_upgrade_version }, user_message: { headline_text: 'New', copy: 'Now' } },
  ],
});

test.each([
  // Versions are compared number by number: 6.9 is older than 6.10.
  ['6.9.9', '6.11.0', 'invited'],
  ['6.9.9', '6.11.0', 'left alone'],
  ['6.11.0', '6.12.0', 'forced'],
  ['6.11.0', '6.12.0', 'forced'],
  ['6.0.0', '6.0.0', 'left alone'],
])('an upgrade is required below %s and offered once below %s: this shopper is %s', async (forced, soft, expected) => {
  fetchMaintenance.mockResolvedValue(createMaintenanceRecord(forced, soft));
  expect(await checkForMaintenance()).toBe(expected === 'left alone' ? 'nothing' : 'upgrade');
  const [[layout] = []] = showModal.mock.calls;
  const forceUpgrade = JSON.stringify(layout)?.match(/"forceUpgrade":(\w+)/)?.[1];
  expect(forceUpgrade).toBe({ forced: 'true', invited: 'false' }[expected]);
});

test.each([
  ['an empty record', Promise.resolve({ entries: [] })],
  ['a record without versions', Promise.resolve({ entries: [{ configuration: {}, user_message: {} }] })],
  ['no answer', Promise.reject({ errorType: 'NetworkError' })],
])('%s opens no screen, and the result is "unknown"', async (_name, reply) => {
  fetchMaintenance.mockReturnValue(reply);
  expect(await checkForMaintenance()).toBe('unknown');
  expect(showModal).not.toHaveBeenCalled();
});

test('the screen for a required upgrade opens after the current modal is closed, and cannot be closed itself', async () => {
  for (const name of ['HomeScreen', 'WebViewScreen', 'UpgradeScreen'])
    navigation.register(name, () => ({ component: () => null }));
  showModal.mockRestore();
  const open = (name: string) => navigation.showModal({ stack: { children: [{ component: { name } }] } });
  const getModalNames = () => navigation.tree().modals.map(({ children: [first] }) => first?.name);
  await navigation.setRoot({ stack: { children: [{ component: { name: 'HomeScreen' } }] } });
  await open('WebViewScreen');
  fetchMaintenance.mockResolvedValue(createMaintenanceRecord('6.11.0', '6.12.0'));
  expect(await checkForMaintenance()).toBe('upgrade');
  expect(getModalNames()).toEqual(['WebViewScreen']);
  await navigation.dismissAllModals();
  await navigation.dismissAllModals();
  expect(getModalNames()).toEqual(['UpgradeScreen']);
  expect(isUpgradeRequired()).toBe(true);
});

test.each<[string, () => Promise<unknown>, number]>([
  ['repeats the check if there is no upgrade', async () => createMaintenanceRecord('6.0.0', '6.0.0'), 2],
  ['ends after a failed read', () => Promise.reject(new Error('offline')), 1],
  ['ends after an empty list', async () => ({ entries: [] }), 1],
])('the maintenance loop %s', async (_, fetchRecord, checks) => {
  jest.useFakeTimers();
  fetchMaintenance.mockImplementation(fetchRecord);
  await startMaintenanceLoop();
  await jest.advanceTimersByTimeAsync(300_000);
  expect(fetchMaintenance).toHaveBeenCalledTimes(checks);
  jest.useRealTimers();
});

test('the check for upgrades is skipped while the app is in the background', async () => {
  stage.emit('device', 'appState', 'background');
  expect(await checkForMaintenance()).toBe('skipped');
  expect(fetchMaintenance).not.toHaveBeenCalled();
});
