import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { renderScreen } from '@/app/testing';
import { vellsDataSource } from '@/data';
import { tr } from '@/i18n';
import { backKey, events } from '@/platform/events';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { closeScreen } from './closeScreen';

const readyAppState = { appGlobal: { isAppReady: true } };
const bagReplies = { cart: { fetchCart: { entries: [{}, {}] as never[] } } };

test.each([
  ['push', 'Return to previous screen'],
  ['showModal', 'Close current screen'],
  ['showActionableModal', 'Close current screen'],
  ['showModalNoAction', undefined],
  [undefined, undefined],
])('a screen opened by %s is closed with the button "%s"', async (navTransitionType, name) => {
  await renderScreen('WebViewScreen', { navTransitionType, headerTitle: 'Help' });
  expect(screen.getByRole('heading', { name: 'Help' })).toBeOnTheScreen();
  const labels = screen.queryAllByRole('button').map(({ props }) => props['aria-label'] ?? props.accessibilityLabel);
  expect(labels).toEqual(name ? [name] : []);
});

test('the screen reader moves to the title of a new screen, but not of a tab', async () => {
  const send = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockImplementation(() => {});
  stage.scriptAnswer('device', 'isScreenReaderOn', true);
  await renderScreen('WebViewScreen', { headerTitle: 'Tab' });
  expect(send).not.toHaveBeenCalled();
  // Without this, the first render would also draw the second screen.
  await cleanup();
  await renderScreen('WebViewScreen', { navTransitionType: 'push', headerTitle: 'Help' });
  await waitFor(() => expect(send).toHaveBeenCalledTimes(1));
  stage.reset();
  send.mockRestore();
});

describe('closing a screen', () => {
  const dismissModal = jest.spyOn(navigation, 'dismissModal');
  const messages: unknown[] = [];
  events.on('event::PageClosed', () => messages.push('closed'));
  beforeEach(() => {
    dismissModal.mockReset().mockResolvedValue('');
    messages.length = 0;
  });
  afterAll(() => dismissModal.mockRestore());

  test.each([
    ['an action that keeps it open', false, async () => {}, 0],
    ['an action that fails', false, () => Promise.reject(new Error('No connection')), 1],
    ['an action that fails after it has closed', true, () => Promise.reject(new Error('No connection')), 1],
    ['no action', true, undefined, 1],
  ])('with %s', async (_what, navigates, onDismissOrPop, times) => {
    await closeScreen({ componentId: 'a', onDismissOrPop }, navigates);
    expect(dismissModal).toHaveBeenCalledTimes(times);
    expect(messages).toHaveLength(times);
    expect(stage.calls('device', 'exitApp')).toEqual([]);
  });
});

test('the back key closes only the front screen, and does nothing if skipBackhandler is set', async () => {
  navigation.register('Plain', () => ({ component: () => null }));
  const closed = jest.fn();
  await renderScreen('WebViewScreen', { headerOnDismissOrPop: closed });
  const id = navigation.tree().front ?? '';
  let popup = '';
  await act(async () => {
    popup = await navigation.showModal({ component: { name: 'Plain' } });
  });
  expect(backKey.press()).toBe(false);
  await act(() => navigation.dismissModal(popup));
  expect(backKey.press()).toBe(true);
  expect(closed).toHaveBeenCalledWith(id);

  await renderScreen('WebViewScreen', { headerOnDismissOrPop: closed, skipBackhandler: true });
  expect(backKey.press()).toBe(true);
  expect(closed).toHaveBeenCalledTimes(1);
});

test('the back key leaves the app from the first screen of a tab', async () => {
  await renderScreen('WebViewScreen', {});
  expect(backKey.press()).toBe(false);
});

test('the back button calls the screen’s own action, which decides whether the screen closes', async () => {
  const pop = jest.spyOn(navigation, 'pop').mockResolvedValue('');
  const isSure = jest.fn(async () => {});
  await renderScreen('WebViewScreen', { headerOnDismissOrPop: isSure, navTransitionType: 'push' });
  await fireEvent.press(screen.getByTestId('NavigationBar.BackButton.ID'));
  expect(isSure).toHaveBeenCalledTimes(1);
  expect(pop).not.toHaveBeenCalled();
  pop.mockRestore();
});

test('several headers fetch the bag count once, and show the bag icon if the bag is not empty', async () => {
  const rightHeaderElements = ['a', 'b'].map((key) => ({ key, preset: 5 }));
  await renderScreen('WebViewScreen', { rightHeaderElements }, { state: readyAppState, replies: bagReplies });
  expect(await screen.findAllByRole('button', { name: 'Go to cart' })).toHaveLength(2);
  expect(vellsDataSource.cart.fetchCart).toHaveBeenCalledTimes(1);
  await fireEvent.press(screen.getAllByRole('button', { name: 'Go to cart' })[0] as never);
  expect(navigation.tree().modals).toHaveLength(1);
});

test('the bag icon stays if the count cannot be fetched', async () => {
  const rightHeaderElements = [{ key: 'a', preset: 5 }];
  const later = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  const replies = { cart: { fetchCart: undefined } };
  await renderScreen('WebViewScreen', { rightHeaderElements }, {
    state: { ...readyAppState, cart: { miniCart: 1 } },
    replies,
  } as never);
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(vellsDataSource.cart.fetchCart).toHaveBeenCalledTimes(1);
  expect(screen.getByRole('button', { name: 'Go to cart' })).toBeOnTheScreen();
  later.mockRestore();
});

test.each([
  ['beside the search', [], 1],
  ['in a tab', [{ feature: 'app_bag_bottomnav', enabled: true }], 0],
])('the shop screen shows the bag %s', async (_where, features, buttons) => {
  const shop = { ...readyAppState, cart: { miniCart: 2 }, baseStore: { data: { features } } };
  await renderScreen('WebViewScreen', { useFullScreenSearchBar: true }, { state: shop as never, replies: bagReplies });
  expect(screen.queryAllByRole('button', { name: 'Go to cart' })).toHaveLength(buttons);
});

test('titles change with the language', async () => {
  await renderScreen('WebViewScreen', { headerTitleScreen: 'Bag.SHOPPING_BAG' });
  expect(screen.getByText('Shopping Bag')).toBeOnTheScreen();
  await act(async () => tr.setLocale('fr-CA'));
  expect(screen.queryByText('Shopping Bag')).toBeNull();
  await act(async () => tr.setLocale('en'));
});
