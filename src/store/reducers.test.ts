import type { UnknownAction } from 'redux';
import { actionCreators } from './actions';
import { reducers } from './reducers';
import { isSpecificRequestPending, requestResult } from './selectors';
import type { RootState } from './state';
import { configureStore, setGlobalData } from './store';

const { cart, category, devTools, notify, user } = actionCreators;

const createTestStore = (edition: keyof typeof reducers) => {
  const { dispatch, getState } = configureStore({}, reducers[edition]);
  return { dispatch: dispatch as (action: UnknownAction) => unknown, getState: getState as () => RootState };
};

test('each edition stores the fields of its own checkout until the cart is reset', () => {
  const [america, europe, india] = [createTestStore('vka'), createTestStore('vke'), createTestStore('merak')];
  expect([america, europe, india].map(({ getState }) => getState().cart.paymentMode)).toEqual([
    'express',
    undefined,
    '',
  ]);
  const before = europe.getState().cart;
  cart.setPaypalToken(europe.dispatch, 'token');
  cart.placeGiftCardOrder.start(europe.dispatch);
  expect(europe.getState().cart).toBe(before);

  cart.setPaypalToken(america.dispatch, 'token');
  cart.setMultiAvailability(america.dispatch, []);
  expect(america.getState().cart).toMatchObject({ paypalToken: 'token', availablityUpdatedAt: expect.any(Number) });
  cart.init(america.dispatch);
  expect(america.getState().cart.paypalToken).toBeUndefined();
  expect(america.getState().cart.paymentMode).toBeUndefined();
});

test("India's cart has no status for creating an order, and its address book is part of the member's record", () => {
  const { dispatch, getState } = createTestStore('merak');
  const { cart: bag, addresses } = getState();
  cart.createOrder.start(dispatch);
  actionCreators.addresses.fetchSavedAddresses.done(dispatch, { addresses: [] });
  expect(getState().cart).toBe(bag);
  expect(getState().addresses).toBe(addresses);
  actionCreators.addresses.verifyAddress.start(dispatch);
  expect(isSpecificRequestPending(getState(), 'addresses', 'verifyAddress')).toBe(true);
});

test('the actions for filters have the prefix of product lists, but change the `category` slice', () => {
  const { dispatch, getState } = createTestStore('vka');
  const { productListHash } = getState();
  category.setOutOfStockStoreSelected(dispatch, true);
  expect(getState().category.selectedOutOfStockStoreSelected).toBe(true);
  expect(getState().productListHash).toBe(productListHash);
});

test('a new back-in-stock request is added to the list, even before the list was fetched', () => {
  const { dispatch, getState } = createTestStore('vka');
  notify.addNotifyInStockToList(dispatch, ['a']);
  notify.fetchNotifyInStock.done(dispatch, { notifyList: ['a', 'b'] });
  notify.addNotifyInStockToList(dispatch, ['c']);
  expect(getState().notify.data).toEqual({ notifyList: ['a', 'b', 'c'] });
});

test('setting a marketing attribute keeps the others', () => {
  const { dispatch, getState } = createTestStore('vka');
  user.fetchUser.done(dispatch, { uid: 'sam@example.com' });
  user.setBrazeCustomAttribute(dispatch, { attributeName: 'a', attributeValue: 1 });
  user.setBrazeCustomAttribute(dispatch, { attributeName: 'b', attributeValue: true });
  expect(getState().user.data).toEqual({
    uid: 'sam@example.com',
    brazeProfile: { customattributes: { a: 1, b: true } },
  });
});

test('removing a flag override removes all overrides of that flag', () => {
  const { dispatch, getState } = createTestStore('vka');
  const override = { feature: 'Favorites', enabled: true };
  devTools.addFeatureFlagOverride(dispatch, override);
  devTools.addFeatureFlagOverride(dispatch, { ...override, enabled: false });
  devTools.addFeatureFlagOverride(dispatch, { feature: 'app_bopis', enabled: true });
  devTools.removeFeatureFlagOverride(dispatch, 'Favorites');
  expect(getState().devTools.featureFlagOverrides).toEqual([{ feature: 'app_bopis', enabled: true }]);
});

test('requests of a slice that the edition lacks are undefined', () => {
  const { getState } = createTestStore('vke');
  expect(requestResult(getState(), 'shopTheStore', 'fetchPreferredStore')).toBeUndefined();
  expect(isSpecificRequestPending(getState(), 'shopTheStore', 'fetchPreferredStore')).toBe(false);
});

test('the app’s own `global` slice cannot be replaced by a reducer with the same name', () => {
  const store = configureStore({}, reducers.vka);
  store.dispatch(setGlobalData({ devMenuHidden: true }));
  expect(store.getState().global).toEqual({ devMenuHidden: true });
  expect(() => configureStore({}, { global: () => 0 })).toThrow('Reducer clashes with KEEL reducer on key [global]');
});
