import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { getOpenedScreens, renderScreen, type Script } from '@/app/testing';
import { navShowModal } from '@/core/navigation';
import { vellsDataSource, vkeDataSource } from '@/data';
import { enterEnvironment } from '@/env/testing';
import { navigation } from '@/platform/navigation';
import { type Place, places } from '@/platform/places';
import { stage } from '@/platform/stage';
import type { FoundStore } from '@/records/store';
import { automation } from '@/ui/automation';
import { StoreMap } from './parts/StoreMap';

const showModal = jest.spyOn(navigation, 'showModal');
const dismissModal = jest.spyOn(navigation, 'dismissModal');
const dismissAllModals = jest.spyOn(navigation, 'dismissAllModals');
beforeEach(() => jest.clearAllMocks());
const listOpenedScreens = () => getOpenedScreens(showModal);
/** Opens a page above the current screen, as a link does. */
const openPage = () => act(() => navShowModal({ name: 'WebViewScreen', passProps: { url: 'https://example.com' } }));

const variantOption = { code: '1234567890032', upc: '0123' };
const createFoundStore = (storeId: string, quantity: number) =>
  ({
    storeId,
    storeName: `Store ${storeId}`,
    isBopis: true,
    hrsOfOperation: [],
    stockData: { productCode: variantOption.code, stockData: { quantity } },
  }) as unknown as FoundStore;
const createStoreReply = (...storeStockData: FoundStore[]) => ({ storeStockData });
const createSearchScript = (answer: unknown): Script => ({
  replies: { storeInfo: { fetchNearByStoresWithInventory: answer } } as never,
});
const getSearches = () =>
  jest.mocked(vellsDataSource.storeInfo.fetchNearByStoresWithInventory).mock.calls.map(([of]) => of);

describe('the search for a store', () => {
  const field = () => screen.getByTestId('SelectYourStore.SearchYourStore.ID');
  const press = async () => {
    await fireEvent.press(screen.getByTestId('SelectYourStore.SearchButton.ID'));
  };

  test.each([
    ['a selected suggestion', undefined, { address: 'Austin, TX', latitude: 30.4019 }],
    ['a text that was changed afterwards', 'Dallas, TX', { address: 'Dallas, TX', latitude: 0 }],
  ])('the position of a place is only used if it belongs to the text in the field: %s', async (_what, text, place) => {
    await renderScreen(
      'SelectStoreScreen',
      { variantOption },
      createSearchScript(() => createStoreReply(createFoundStore('1', 5))),
    );
    await fireEvent.changeText(field(), 'Aust');
    await fireEvent.press(await screen.findByText('Austin, TX'));
    await waitFor(() => expect(field().props.value).toBe('Austin, TX'));
    if (text) await fireEvent.changeText(field(), text);
    await press();
    await waitFor(() => expect(listOpenedScreens()).toMatchObject([{ name: 'SelectStoreListScreen', ...place }]));
    expect(getSearches()).toMatchObject([{ query: place.address, radius: 25, upc: '0123' }]);
  });

  test.each([
    [
      'an empty result',
      createStoreReply(),
      'No stores with items in stock within 25 miles were found. Please try another location.',
    ],
    [
      'a lost connection',
      Object.assign(new Error(), { uiMessage: 'Check your connection.' }),
      'Check your connection.',
    ],
  ])('shows an error after %s, and the place can be corrected', async (_what, answer, text) => {
    await renderScreen(
      'SelectStoreScreen',
      { variantOption, address: 'Austin, TX' },
      createSearchScript(() => answer),
    );
    await press();
    expect(await screen.findByText(text)).toBeOnTheScreen();
    expect(field().props.value).toBe('Austin, TX');
    expect(listOpenedScreens()).toEqual([]);
  });

  test('the list does not open above a page that a link has opened in the meantime', async () => {
    let answer = (_found: unknown) => {};
    const reply = new Promise((resolve) => {
      answer = resolve;
    });
    await renderScreen(
      'SelectStoreScreen',
      { variantOption, address: 'Austin, TX' },
      createSearchScript(() => reply),
    );
    await press();
    await openPage();
    await act(async () => answer(createStoreReply(createFoundStore('1', 5))));
    expect(listOpenedScreens()).toMatchObject([{ name: 'WebViewScreen' }]);
  });

  test('late suggestions for an older text do not replace the newest suggestions', async () => {
    const answers: ((predictions: unknown) => void)[] = [];
    const ask = jest.spyOn(places, 'getAutocompletePredictions');
    ask.mockImplementation(() => new Promise((fulfil) => answers.push(fulfil as (predictions: unknown) => void)));
    await renderScreen('SelectStoreScreen', {});
    await fireEvent.changeText(field(), 'S');
    await fireEvent.changeText(field(), 'Se');
    const place = (primaryText: string) => [{ placeID: primaryText, primaryText, secondaryText: '' }];
    await act(async () => answers[1]?.(place('Seattle')));
    await act(async () => answers[0]?.(place('San Francisco')));
    expect(screen.getByText('Seattle')).toBeOnTheScreen();
    expect(screen.queryByText('San Francisco')).toBeNull();
    ask.mockRestore();
  });

  test('a suggested place that cannot be looked up shows an error', async () => {
    jest.spyOn(places, 'lookUpPlaceByID').mockRejectedValueOnce(new Error('No connection'));
    await renderScreen('SelectStoreScreen', {});
    await fireEvent.changeText(field(), 'Aust');
    await fireEvent.press(await screen.findByText('Austin, TX'));
    expect(await screen.findByText(/check your Internet connection/)).toBeVisible();
  });

  test('the current location can be used even if its address has a district instead of a town, as in Brooklyn', async () => {
    const brooklyn: Place = {
      placeID: 'b',
      location: { latitude: 40.69, longitude: -73.99 },
      address: '45 Court St, Brooklyn, NY 11201, USA',
      addressComponents: [
        { types: ['sublocality_level_1', 'sublocality', 'political'], name: 'Brooklyn', shortName: 'Brooklyn' },
        { types: ['administrative_area_level_1', 'political'], name: 'New York', shortName: 'NY' },
        { types: ['postal_code'], name: '11201', shortName: '11201' },
      ],
    };
    jest.spyOn(places, 'lookUpPlaceByID').mockResolvedValueOnce(brooklyn);
    await renderScreen('SelectStoreScreen', {}, createSearchScript(createStoreReply(createFoundStore('1', 5))));
    await fireEvent.press(screen.getByText('Use Current Location'));
    await waitFor(() => expect(field().props.value).not.toBe(''));
    await press();
    await waitFor(() =>
      expect(listOpenedScreens()).toMatchObject([{ name: 'SelectStoreListScreen', latitude: 40.69 }]),
    );
  });

  test('sends no event about the location prompt if the phone finds no place', async () => {
    jest.spyOn(places, 'getCurrentPlace').mockResolvedValueOnce([]);
    await renderScreen('SelectStoreScreen', {});
    await fireEvent.press(screen.getByText('Use Current Location'));
    expect(await screen.findByRole('alert')).toBeVisible();
    expect(stage.calls('analytics', 'track').map(({ args }) => args[0])).not.toContain('BOPIS Location Prompt');
  });

  test('if access to the phone’s location is refused, a popup opens and the field stays empty', async () => {
    await renderScreen(
      'SelectStoreScreen',
      {},
      { platform: { geofencing: { permission: 'DENIED', requestPermission: 'DENIED' } } },
    );
    await fireEvent.press(screen.getByText('Use Current Location'));
    await fireEvent.press(await screen.findByRole('button', { name: 'Close' }));
    expect(stage.calls('analytics', 'track').map(({ args }) => args[1])).toContainEqual({
      location_permission: 'do not allow',
    });
    expect(field().props.value).toBe('');
  });
});

describe('the list of stores', () => {
  const confirm = () => screen.getByTestId('SelectStore.ChangeToThisStoreButton.ID');
  const rows = () => screen.queryAllByText(/^Store \d$/).map(({ props }) => props.children);
  const near = { address: 'Austin, US-TX', latitude: 30, longitude: -97, radius: 25, variantOption };

  test('the button confirms the selected store, even if the rows have changed in the meantime', async () => {
    const onSelectStore = jest.fn();
    const stores = [createFoundStore('1', 0), createFoundStore('2', 3), createFoundStore('3', 9)];
    await renderScreen('SelectStoreListScreen', { ...near, found: stores, onSelectStore });
    expect(rows()).toEqual(['Store 2', 'Store 3']);
    expect(screen.getByText('Fewer than 5')).toBeOnTheScreen();
    expect(confirm()).toBeDisabled();
    await fireEvent.press(screen.getByRole('radio', { name: /Store 2/ }));
    await fireEvent.press(screen.getByRole('checkbox'));
    expect(rows()).toEqual(['Store 1', 'Store 2', 'Store 3']);
    await fireEvent.press(confirm());
    expect(onSelectStore).toHaveBeenCalledWith(stores[1]);
  });

  test.each([
    ['closes together with all other modals', {}, 'saved', [1, 0, 1]],
    ['closes alone if the selection began in a modal', { dismissModal: true }, 'saved', [0, 1, 1]],
    ['stays open if another page covers it', {}, 'covered', [0, 0, 0]],
    ['stays open if the store is refused', {}, 'refused', [0, 0, 0]],
  ])('after a selection, the list %s', async (_where, props, end, steps) => {
    const goOn = jest.fn();
    const countCalls = () => [dismissAllModals, dismissModal, goOn].map(({ mock }) => mock.calls.length);
    let answer = () => {};
    const onSelectStore = () =>
      new Promise((resolve, reject) => {
        answer = () => (end === 'refused' ? reject(new Error('refused')) : resolve(goOn));
      });
    await renderScreen('SelectStoreListScreen', {
      ...near,
      ...props,
      found: [createFoundStore('2', 3)],
      onSelectStore,
    });
    await fireEvent.press(screen.getByRole('radio', { name: /Store 2/ }));
    await fireEvent.press(confirm());
    expect(countCalls()).toEqual([0, 0, 0]);
    if (end === 'covered') await openPage();
    await act(async () => answer());
    expect(countCalls()).toEqual(steps);
    const above = { covered: 'WebViewScreen', refused: 'PopupScreen' }[end];
    expect(listOpenedScreens().map(({ name }) => name)).toEqual(above ? [above] : []);
  });

  test.each([
    ['the search screen below the list', { found: [createFoundStore('1', 5)] }, []],
    [
      'a new search screen if there is none below',
      {},
      [{ name: 'SelectStoreScreen', address: 'Austin, TX', dismissModal: undefined }],
    ],
  ])('changing the place opens %s', async (_which, props, searches) => {
    // The new search must get the same `dismissModal`, so that the app returns to the right screen after the selection.
    await renderScreen(
      'SelectStoreListScreen',
      { ...near, ...props },
      createSearchScript(() => createStoreReply(createFoundStore('1', 5))),
    );
    await fireEvent.press(screen.getByTestId('SelectStore.LocationText.ID'));
    await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
    expect(listOpenedScreens()).toMatchObject(searches);
    expect(listOpenedScreens()).toHaveLength(searches.length);
  });

  test('if stores cannot be selected, a tap anywhere on a store opens its page', async () => {
    await renderScreen('SelectStoreListScreen', {
      ...near,
      isExchangeReturns: true,
      found: [createFoundStore('1', 5)],
    });
    await fireEvent.press(screen.getByText('Store 1'));
    expect(await screen.findByText('Get Directions')).toBeOnTheScreen();
  });

  test('a failed search can be repeated', async () => {
    const answers = [new Error('offline'), createStoreReply(createFoundStore('1', 7))];
    await renderScreen(
      'SelectStoreListScreen',
      near,
      createSearchScript(() => answers.shift()),
    );
    await fireEvent.press(await screen.findByRole('button', { name: 'try again' }));
    await waitFor(() => expect(rows()).toEqual(['Store 1']));
  });
});

describe('a new preferred store for a bag with pickups', () => {
  const deliveryMode = { code: 'pickup-in-store' };
  const storeState = { data: { preferredStore: { storeId: '1' } } };
  const shopTheStore = {
    updateShopTheStorePreferredStore: () => ({}),
    fetchShopTheStorePreferredStore: () => ({ storeId: '2' }),
  };

  test.each([
    ['the old preferred', { deliveryMode }, storeState, 'updateCartShopTheStore'],
    ['the old preferred', { deliveryMode }, storeState, 'fetchShopTheStorePreferredStore'],
    ['the bag’s', { deliveryMode, deliveryPointOfService: { name: '1' } }, undefined, 'updateCartShopTheStore'],
  ])(
    'if the change fails, the screen shows an error, saves %s store again and stays open',
    async (_whose, entry, shop, failing) => {
      await renderScreen(
        'ChangeStoreInfoScreen',
        { storeId: '2', storeName: 'Soho' },
        {
          state: { cart: { data: { entries: [entry] } }, shopTheStore: shop } as never,
          replies: { shopTheStore: { ...shopTheStore, [failing]: () => new Error('refused') } } as never,
        },
      );
      await fireEvent.press(screen.getByTestId('SelectYourStore.ChangeStoreButton.ID'));
      await waitFor(() => expect(listOpenedScreens()).toMatchObject([{ name: 'PopupScreen' }]));
      expect(dismissModal).not.toHaveBeenCalled();
      const { updateShopTheStorePreferredStore: save } = vellsDataSource.shopTheStore;
      expect(jest.mocked(save).mock.calls).toEqual([[{ storeId: '2' }], [{ storeId: '1' }]]);
    },
  );

  test('the screen closes after the pickups have changed, even if the bag cannot be loaded', async () => {
    const cart = { fetchCart: () => new Error('Down') };
    const replies = { cart, shopTheStore: { ...shopTheStore, updateCartShopTheStore: () => ({}) } } as never;
    await renderScreen('ChangeStoreInfoScreen', { storeId: '2', storeName: 'Soho' }, { replies });
    await fireEvent.press(screen.getByTestId('SelectYourStore.ChangeStoreButton.ID'));
    await waitFor(() => expect(dismissModal).toHaveBeenCalled());
  });
});

test('opening hours without a day are left out, and the rest of the store is shown', async () => {
  const weekOpeningHours = [{ hours: '9:00 AM - 5:00 PM' }, { daysShort: 'Mon-Sat', hours: '10:00 AM - 8:00 PM' }];
  const store = { storeId: '1', displayName: 'Soho', weekOpeningHours };
  const replies = { storeInfo: { fetchStoreDetails: () => store } } as never;
  await renderScreen('StoreDetailsScreen', { storeRef: '1' }, { replies });
  expect(await screen.findByText('Mon - Sat')).toBeOnTheScreen();
});

test('the page of a store stays open and shows an error if the store could not be saved', async () => {
  const store = { storeId: '1', storeName: 'Soho' };
  const onSaveStore = jest.fn().mockRejectedValue(new Error('refused'));
  await renderScreen('StoreDetailsScreen', { storeRef: store, onSaveStore });
  await fireEvent.press(await screen.findByTestId(automation.id.StoreDetails.SaveButton));
  await fireEvent.press(await screen.findByTestId(automation.id.NetworkErrorPopup.NetworkErrorButton));
  expect(await screen.findByTestId(automation.id.StoreDetails.SaveButton)).toBeEnabled();
});

test('a store without a position is not on the map', async () => {
  const places = [
    { name: 'Soho', latitude: 51.5, longitude: -0.1 },
    { name: 'Camden', latitude: Number.NaN, longitude: Number.NaN },
  ];
  await render(<StoreMap places={places} onPress={() => {}} />);
  expect(screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel)).toEqual(['Soho']);
});

test.each([
  ['2027-03-03T08:00:00', 'Open today until 19:00'],
  ['2027-03-03T20:00:00', 'Open today until 19:00'],
  ['2027-03-06T12:00:00', undefined],
  ['2027-03-07T12:00:00', undefined],
])('at %s the page of a European store shows the opening hours of today: %s', async (time, openingHours) => {
  jest.useFakeTimers({ now: new Date(time), doNotFake: ['setTimeout', 'setInterval', 'queueMicrotask', 'nextTick'] });
  const item = {
    StoreCode: '1',
    StoreLabel: 'Soho',
    City: 'London',
    CountryRegion: 'UK',
    StoreOpeningHoursOfWednesday: '10:00-19:00',
    StoreOpeningHoursOfSaturday: 'Closed',
    StoreOpeningHoursOfSunday: '0',
    Carries: [{ StoreInformationTypeCode: 'TailorShop', StoreInformationTypeLabel: 'Tailor Shop' }],
  };
  await renderScreen('LocationDetailsScreen', { item, distance: '1 km' });
  expect(screen.queryByText(/^Open today/)?.props.children).toBe(openingHours);
  jest.useRealTimers();
});

test('saving a preferred store does not change the member’s decision about e-mails', async () => {
  enterEnvironment('vke_local');
  const saveUser = jest.spyOn(vkeDataSource.user, 'saveUser').mockResolvedValue(undefined as never);
  const state = { user: { data: { uid: 'sam@example.com', userEmailSettingsOptIn: false } } };
  await renderScreen(
    'LocationDetailsScreen',
    { item: { StoreCode: '1', StoreLabel: 'Soho' }, distance: '' },
    { state },
  );
  await fireEvent.press(screen.getByRole('button', { name: /set as my store/i }));
  await waitFor(() =>
    expect(saveUser).toHaveBeenCalledWith(expect.objectContaining({ PreferredStore: '1', optIn: false })),
  );
});

test('the list of stores stays if it cannot be loaded again after the phone has moved', async () => {
  enterEnvironment('vke_local');
  let latitude = 51.5;
  const get = () => ({ coords: { latitude, longitude: -0.1 } });
  const soho = { StoreCode: '1', StoreLabel: 'Soho', Distance: '1', Latitude: '51.5', Longitude: '-0.1' };
  const fetchStores = jest.spyOn(vkeDataSource.stores, 'fetchStores').mockResolvedValueOnce([soho] as never);
  await renderScreen('FindMyStoreScreen', {}, { platform: { position: { get } } });
  expect(await screen.findAllByText('Soho')).not.toHaveLength(0);
  fetchStores.mockRejectedValue(new Error('Down'));
  latitude = 51.501;
  await act(async () => {
    for (const turn of ['background', 'active']) stage.emit('device', 'appState', turn);
  });
  await waitFor(() => expect(fetchStores).toHaveBeenCalledTimes(2));
  expect(screen.queryByRole('button', { name: /again/i })).toBeNull();
  expect(screen.getAllByText('Soho')).not.toHaveLength(0);
});

test('after refusing access to the location, the shopper can allow it in the settings and then sees the stores', async () => {
  enterEnvironment('vke_local');
  let permission = 'DENIED';
  const soho = { StoreCode: '1', StoreLabel: 'Soho', Distance: '1', Latitude: '51.5', Longitude: '-0.1' };
  jest.spyOn(vkeDataSource.stores, 'fetchStores').mockResolvedValue([soho] as never);
  const answers = { permission: () => permission, requestPermission: () => permission };
  await renderScreen('FindMyStoreScreen', {}, { platform: { geofencing: answers } });
  await fireEvent.press(await screen.findByRole('button', { name: 'Close' }));
  expect(await screen.findByText(/check the location permission/)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'settings' }));
  expect(stage.calls('links', 'openAppSettings')).toHaveLength(1);

  permission = 'GRANTED_FOREGROUND';
  await act(async () => {
    for (const status of ['background', 'active']) stage.emit('device', 'appState', status);
  });
  expect(await screen.findAllByText('Soho')).not.toHaveLength(0);
  expect(screen.queryByText(/check the location permission/)).toBeNull();
});
