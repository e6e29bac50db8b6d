import { device } from '@/platform/device';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import {
  NavigationService,
  navDismissAndPopAll,
  navDismissAndPush,
  navDismissOrPop,
  navPush,
  navShowModal,
  navShowPopover,
} from './navigation';

const resolveTo = <T>(value: T) => Promise.resolve(value);
const push = jest.spyOn(navigation, 'push').mockImplementation(() => resolveTo('1'));
const pop = jest.spyOn(navigation, 'pop').mockImplementation(() => resolveTo('1'));
const popToRoot = jest.spyOn(navigation, 'popToRoot').mockImplementation(() => resolveTo('1'));
const showModal = jest.spyOn(navigation, 'showModal').mockImplementation(() => resolveTo('1'));
const dismissModal = jest.spyOn(navigation, 'dismissModal').mockImplementation(() => resolveTo('1'));
const dismissAllModals = jest.spyOn(navigation, 'dismissAllModals').mockImplementation(() => resolveTo(undefined));

beforeEach(() => jest.clearAllMocks());

test('a pushed screen gets the prop `navTransitionType`, and the caller’s props stay unchanged', async () => {
  const passProps = { productId: 'P1', navTransitionType: 'root' };
  await navPush('HomeScreen', { name: 'ProductPage', passProps });
  const options = { layout: { componentBackgroundColor: '#FFFFFF' } };
  const component = { name: 'ProductPage', passProps: { productId: 'P1', navTransitionType: 'push' }, options };
  expect(push).toHaveBeenCalledWith('HomeScreen', { component });
  expect(passProps.navTransitionType).toBe('root');
});

test('the layout options of a modal replace the default layout completely', async () => {
  await navShowModal({ name: 'LoginScreen', options: { layout: { orientation: 'portrait' } } }, 'showActionableModal');
  const options = { modalPresentationStyle: 'fullScreen', layout: { orientation: 'portrait' } };
  const component = { name: 'LoginScreen', passProps: { navTransitionType: 'showActionableModal' }, options };
  expect(showModal).toHaveBeenCalledWith({ stack: { children: [{ component }] } });
});

test.each([
  ['ios', true, 'fullScreen'],
  ['ios', false, 'popover'],
  ['android', true, 'popover'],
] as const)('on %s (tablet: %s), navShowPopover uses the style %s', async (os, isTablet, modalPresentationStyle) => {
  stage.emit('device', 'change', { os, isTablet });
  expect(device).toMatchObject({ os, isTablet });
  await navShowPopover({ name: 'LoginScreen' });
  const component = expect.objectContaining({ options: expect.objectContaining({ modalPresentationStyle }) });
  expect(showModal).toHaveBeenCalledWith({ stack: { children: [{ component }] } });
});

test('closes a pushed screen with `pop`, and a modal with `dismissModal`', async () => {
  await navDismissOrPop({ componentId: 'a', navTransitionType: 'push' });
  await navDismissOrPop({ componentId: 'b' });
  expect([pop.mock.calls[0]?.[0], dismissModal.mock.calls[0]?.[0]]).toEqual(['a', 'b']);
});

test('web pages and popups do not count as the current screen', () => {
  for (const name of ['CartScreen', 'WebViewScreen', 'PopupScreen']) NavigationService.setCurrentScreenName(name);
  expect(NavigationService.currentScreen).toBe('CartScreen');
  NavigationService.setComponentUnderModal({ modalComponentId: 'm', componentUnderModal: 'c' });
  expect(NavigationService.getComponentUnderModal('m')).toBe('c');
  NavigationService.setComponentUnderModal({ modalComponentId: 'm' });
  expect(NavigationService.getComponentUnderModal('m')).toBeUndefined();
});

test('closing all modals succeeds even if the app cannot open the next screen or return to the first one', async () => {
  push.mockRejectedValueOnce(new Error('unknown'));
  await navDismissAndPush('OrderScreen');
  expect(push.mock.calls[0]?.[0]).toBe('HomeScreen');
  popToRoot.mockRejectedValueOnce(new Error('unknown'));
  await navDismissAndPopAll('a');
  await navDismissAndPopAll();
  expect([popToRoot.mock.calls.length, dismissAllModals.mock.calls.length]).toEqual([1, 3]);
});
