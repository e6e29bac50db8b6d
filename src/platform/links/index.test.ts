import { appState } from '@/platform/device';
import { deepLinks, links, shortcuts } from '@/platform/links';
import { stage } from '@/platform/stage';

beforeEach(() => stage.reset());

test('opening an address leaves the app, or rejects if the phone refuses', async () => {
  await links.open('https://help.localhost/');
  expect(stage.calls('links', 'open')).toMatchObject([{ args: ['https://help.localhost/'] }]);
  stage.scriptNextAnswer('links', 'open', new Error('Nothing can open it'));
  await expect(links.open('tel:+123')).rejects.toThrow('Nothing can open it');
});

test('a link with the app’s own scheme opens in the app', async () => {
  const arrived = jest.fn();
  const sub = links.onUrl(arrived);
  expect(await links.canOpen('vell://app/cart')).toBe(true);
  await links.open('vell://app/cart');
  sub.remove();
  await links.open('vell://app/shop');
  expect(arrived.mock.calls).toEqual([[{ url: 'vell://app/cart' }]]);
});

test.each([
  ['links.openAppSettings', () => links.openAppSettings()],
  ['the settings address of iOS', () => links.open('app-settings:')],
])('opening the settings sends the app to the background and back: %s', async (_name, open) => {
  const changed = jest.fn();
  const sub = appState.onChange(changed);
  await open();
  sub.remove();
  expect(changed.mock.calls).toEqual([['background'], ['active']]);
});

test('the buttons of the stage panel send deep links and shortcuts to all listeners that have not been removed', () => {
  const [link, shortcut] = [jest.fn(), jest.fn()];
  const unsubscribe = deepLinks.subscribe(link);
  const sub = shortcuts.on(shortcut);
  const press = (kind: string) => {
    for (const offer of stage.buttons()) if (offer.kind === kind) offer.run();
  };
  press('deepLinks');
  press('shortcuts');
  expect(link).toHaveBeenCalledWith({ params: { '+clicked_branch_link': true, $deeplink_path: '/cart' } });
  expect(shortcut.mock.calls.map(([{ type }]) => type)).toEqual(['.contact', '.findastore', '.orders', '.settings']);
  const callCount = link.mock.calls.length;
  unsubscribe();
  sub.remove();
  press('deepLinks');
  press('shortcuts');
  expect(link).toHaveBeenCalledTimes(callCount);
  expect(shortcut).toHaveBeenCalledTimes(4);
});
