import { fireEvent, screen } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { getLocalDevToolsSettings } from '@/core/flagOverrides';
import { appStorage } from '@/core/storage';
import { getRadarData } from '@/core/storeMode';
import type { RootState } from '@/store';
import { deepSearchObject } from './deepSearch';

const exampleState = {
  cart: { entries: [{ code: 'a' }, { size: 'M', Code: 'b' }, { size: 'L' }] },
  barcode: { raw: [1, 2] },
  user: {},
};

test.each([
  ['', exampleState],
  ['CODE', { cart: { entries: [{ code: 'a' }, { Code: 'b' }] }, barcode: { raw: [1, 2] } }],
  ['2', { cart: { entries: [{ size: 'L' }] } }],
  ['nothing', {}],
])('the search for "%s" keeps only the matching keys of the state', (text, expected) => {
  expect(deepSearchObject(exampleState, text)).toEqual(expected);
});

test('secrets of the state are hidden', async () => {
  await renderScreen('StateStoreScreen', {}, { state: { cart: { data: { paypalToken: 'EC-123' } } } as never });
  await screen.findByText(/"paypalToken": "\*\*\*"/);
  expect(screen.queryByText(/EC-123/)).toBeNull();
});

test('a flag can be overridden, the override is saved for the next start, and it can be reset', async () => {
  const features = [
    { feature: 'Wallet', enabled: false },
    { feature: 'app_bopis', enabled: true },
  ];
  const store = await renderScreen('FeatureFlagOverridesScreen', {}, { state: { baseStore: { data: { features } } } });
  const overrides = () => (store.getState() as RootState).devTools.featureFlagOverrides;
  const rows = () => screen.getAllByText(/ - (true|false)$/).map(({ props }) => props.children);

  await fireEvent.changeText(await screen.findByPlaceholderText('Filter'), 'BOPIS');
  expect(rows()).toEqual(['app_bopis - true']);
  await fireEvent.press(screen.getByLabelText('ADD OVERRIDE app_bopis'));
  await fireEvent.changeText(screen.getByPlaceholderText('Filter'), '');
  expect(rows()).toEqual(['app_bopis - false', 'Wallet - false']);
  expect(await getLocalDevToolsSettings()).toEqual({ featureFlagOverrides: overrides() });

  // The button ignores a second press within half a second.
  await new Promise((resolve) => setTimeout(resolve, 500));
  await fireEvent.press(screen.getByLabelText('REMOVE OVERRIDE app_bopis'));
  expect(rows()).toEqual(['app_bopis - true', 'Wallet - false']);
  expect(await getLocalDevToolsSettings()).toEqual({ featureFlagOverrides: [] });
});

test('a developer can simulate a location, and a visit to a store', async () => {
  const store = await renderScreen('SimulateLocationScreen');
  await fireEvent.changeText(await screen.findByLabelText('latitude'), '37.8');
  await fireEvent.changeText(screen.getByLabelText('longitude'), '-122.4');
  await fireEvent.press(screen.getByText('Set Location Override'));
  expect(await appStorage.location.getLocationOverride()).toEqual({ latitude: '37.8', longitude: '-122.4' });

  await fireEvent.changeText(screen.getByLabelText('enter store number'), '1234');
  await fireEvent.press(screen.getByText('Turn Store Mode On'));
  const entered = { events: [expect.objectContaining({ geofence: expect.objectContaining({ externalId: '1234' }) })] };
  expect((store.getState() as RootState).appGlobal.storeMode).toEqual(entered);
  expect(await getRadarData()).toEqual(entered);
});
