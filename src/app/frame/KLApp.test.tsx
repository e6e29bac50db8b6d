import { act, render, waitFor } from '@testing-library/react-native';
import { NavigationHost, navigation } from '@/platform/navigation';
import { kv } from '@/platform/storage';
import { KLApp } from './KLApp';

jest.mock('./devMenu', () => ({ shouldShowDevMenu: () => true }));

const empty = () => null;
const screens = { Splash: () => empty, Home: () => empty, Settings: () => empty };
const page = (name: string) => ({ component: { name } });
const names = () =>
  navigation.tree().root?.children.flatMap(({ name, children }) => [name, ...children.map((each) => each.name)]);

test('with "Keep Last Page", a restart opens the developer’s last page again, on top of the tabs', async () => {
  await kv.set('devKeepPage', 'true');
  await kv.set('lastScreen', JSON.stringify({ componentName: 'Settings', passProps: {} }));
  new KLApp({ screens, appType: 'singleScreen', screen: { name: 'Splash' }, notFoundRedirect: true });
  await render(<NavigationHost />);
  await waitFor(() => expect(names()).toEqual(['Splash']));
  const home = { stack: { id: 'home', children: [page('Home')] } };
  await act(() => navigation.setRoot({ bottomTabs: { children: [home] } }));
  await waitFor(() => expect(names()).toEqual([undefined, 'Home', 'Settings']));

  // Opening a screen that is not registered leads back to the first page.
  await act(() => navigation.push('home', page('Nowhere')));
  await waitFor(() => expect(names()).toEqual([undefined, 'Home']));
});
