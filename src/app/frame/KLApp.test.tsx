import { act, render, waitFor } from '@testing-library/react-native';
import { NavigationHost, navigation } from '@/platform/navigation';
import { keyValueStore } from '@/platform/storage';
import { KLApp } from './KLApp';

jest.mock('./devMenu', () => ({ shouldShowDevMenu: () => true }));

const EmptyScreen = () => null;
const screens = { Splash: () => EmptyScreen, Home: () => EmptyScreen, Settings: () => EmptyScreen };
const createPageLayout = (name: string) => ({ component: { name } });
const getOpenScreenNames = () =>
  navigation.tree().root?.children.flatMap(({ name, children }) => [name, ...children.map((each) => each.name)]);

test('with "Keep Last Page", a restart opens the developer’s last page again, on top of the tabs', async () => {
  await keyValueStore.set('devKeepPage', 'true');
  await keyValueStore.set('lastScreen', JSON.stringify({ componentName: 'Settings', passProps: {} }));
  new KLApp({ screens, appType: 'singleScreen', screen: { name: 'Splash' }, notFoundRedirect: true });
  await render(<NavigationHost />);
  await waitFor(() => expect(getOpenScreenNames()).toEqual(['Splash']));
  const home = { stack: { id: 'home', children: [createPageLayout('Home')] } };
  await act(() => navigation.setRoot({ bottomTabs: { children: [home] } }));
  await waitFor(() => expect(getOpenScreenNames()).toEqual([undefined, 'Home', 'Settings']));

  // Opening a screen that is not registered leads back to the first page.
  await act(() => navigation.push('home', createPageLayout('Nowhere')));
  await waitFor(() => expect(getOpenScreenNames()).toEqual([undefined, 'Home']));
});
