import { stage } from '@/platform/stage';
import { isOwnLink, type Links, type Shortcuts } from './core';

export { type DeepLink, deepLinks, type Links, type Shortcut, type Shortcuts, type UrlEvent } from './core';

export const links: Links = {
  initial: () => stage.answer('links', 'initial', [], stage.start.link ?? null),
  onUrl: (handler) => stage.listen('links', 'url', handler),
  canOpen: (url) => stage.answer('links', 'canOpen', [url], stage.isOn || isOwnLink(url)),

  async open(url) {
    // On a phone this address opens the settings of the app.
    if (url === 'app-settings:') return links.openAppSettings();
    const refused = new Error(`Nothing can open ${url}`);
    await stage.ask({
      kind: 'links',
      op: 'open',
      args: [url],
      title: 'A phone would leave the app for',
      text: url,
      choices: [
        { label: 'OK', answer: undefined },
        { label: 'Refuse to open it', answer: refused },
      ],
      fallback: stage.isOn ? undefined : refused,
    });
    if (isOwnLink(url)) stage.emit('links', 'url', { url });
  },

  async openAppSettings() {
    stage.emit('device', 'appState', 'background');
    try {
      await stage.ask({
        kind: 'links',
        op: 'openAppSettings',
        args: [],
        title: 'The settings of the app',
        text: 'The stage panel changes its permissions.',
        choices: [{ label: 'Back to the app', answer: undefined }],
        fallback: undefined,
      });
    } finally {
      stage.emit('device', 'appState', 'active');
    }
  },
};

export const shortcuts: Shortcuts = {
  initial: () => stage.answer('shortcuts', 'initial', [], null),
  on: (handler) => stage.listen('shortcuts', 'press', handler),
};

for (const path of ['cart', 'shop', 'orderHistory'])
  stage.addButton('links', `vell://app/${path} arrives`, () =>
    stage.emit('links', 'url', { url: `vell://app/${path}` }),
  );
for (const type of ['.contact', '.findastore', '.orders', '.settings'])
  stage.addButton('shortcuts', `${type} is pressed`, () => stage.emit('shortcuts', 'press', { type }));
