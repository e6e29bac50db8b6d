import { NavigationService } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { device } from '@/platform/device';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { checkForMaintenance } from './maintenance';

const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('1');
const fetchMaintenance: jest.SpyInstance<Promise<unknown>> = jest.spyOn(vellsDataSource.cms, 'fetchMaintenance');

beforeEach(() => {
  jest.clearAllMocks();
  jest.replaceProperty(device, 'appVersion', '6.10.1');
  NavigationService.currentScreen = '';
});

const record = (forced_version: string, soft_upgrade_version: string) => ({
  entries: [
    { configuration: { forced_version, soft_upgrade_version }, user_message: { headline_text: 'New', copy: 'Now' } },
  ],
});

test.each([
  ['6.11.0', '6.12.0', 'forced'],
  // Number by number: 6.9 is older than 6.10.
  ['6.9.9', '6.11.0', 'invited'],
  ['6.0.0', '6.0.0', 'left alone'],
])('below %s one has to upgrade, below %s one may: %s', async (forced, soft, expected) => {
  fetchMaintenance.mockResolvedValue(record(forced, soft));
  expect(await checkForMaintenance()).toBe(expected !== 'left alone');
  const [[layout] = []] = showModal.mock.calls;
  const shown = JSON.stringify(layout)?.match(/"forceUpgrade":(\w+)/)?.[1];
  expect(shown).toBe({ forced: 'true', invited: 'false' }[expected]);
});

test.each([
  ['an empty record', { entries: [] }],
  ['a record without versions', { entries: [{ configuration: {}, user_message: {} }] }],
])('%s ends the checks without a word', async (_name, reply) => {
  fetchMaintenance.mockResolvedValue(reply);
  expect(await checkForMaintenance()).toBe(true);
  expect(showModal).not.toHaveBeenCalled();
});

test('it is worth asking again when there was no connection, or nobody was looking', async () => {
  fetchMaintenance.mockRejectedValue({ errorType: 'NetworkError' });
  expect(await checkForMaintenance()).toBe(false);
  stage.emit('device', 'appState', 'background');
  fetchMaintenance.mockClear();
  expect(await checkForMaintenance()).toBe(false);
});
