import { act, fireEvent, render } from '@testing-library/react-native';
import { createRef } from 'react';
import { Platform, Text } from 'react-native';
import { WebView, type WebViewHandle } from './index';
import { createMessageScript } from './messageScript';

const mockAnswerLoad = jest.fn();
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({
  __esModule: true,
  default: { shouldStartLoadWithLockIdentifier: (mayLoad: boolean) => mockAnswerLoad(mayLoad) },
}));

const bankUrl = 'https://bank.example/';

async function openBank() {
  const urls: string[] = [];
  const view = createRef<WebViewHandle>();
  const screen = await render(
    <WebView
      ref={view}
      testID="page"
      source={{ uri: bankUrl }}
      failure={<Text>No connection</Text>}
      onNavigation={({ url }) => urls.push(url)}
    />,
  );
  const sendViewEvent = (name: string, nativeEvent: object) =>
    fireEvent(screen.getByTestId('page'), name, { nativeEvent, persist() {}, isDefaultPrevented: () => false });
  return { screen, view, urls, sendViewEvent };
}

test('a frame inside a page can open the bank’s app', async () => {
  const { urls, sendViewEvent } = await openBank();
  for (const url of ['https://ads.example/', 'upi://pay', 'about:blank'])
    await sendViewEvent('shouldStartLoadWithRequest', { url, isTopFrame: false });
  expect(urls).toEqual(['upi://pay']);
  expect(mockAnswerLoad.mock.calls).toEqual([[true], [false], [true]]);
});

test('if the phone has ended the process of a page, the page is loaded again, even if it had never loaded', async () => {
  // The reload logs an error, because the test has no native view.
  jest.spyOn(console, 'error').mockImplementation();
  const { screen, sendViewEvent } = await openBank();
  const isLoading = () => screen.toJSON()?.children.length === 2;
  await sendViewEvent('loadingFinish', { url: bankUrl });
  expect(isLoading()).toBe(false);
  await sendViewEvent('contentProcessDidTerminate', { url: bankUrl });
  expect(isLoading()).toBe(true);
  await sendViewEvent('loadingFinish', { url: bankUrl });
  await sendViewEvent('contentProcessDidTerminate', { url: 'about:blank' });
  expect(isLoading()).toBe(true);
  await sendViewEvent('loadingError', { description: 'Offline' });
  expect(screen.getByText('No connection')).toBeOnTheScreen();
});

test.each([
  ['Android', 'renderProcessGone', { didCrash: true }],
  ['iOS', 'contentProcessDidTerminate', { url: bankUrl }],
])(
  'on %s, a page that keeps crashing is loaded again only when the shopper tries again',
  async (_os, event, details) => {
    jest.spyOn(console, 'error').mockImplementation();
    const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
    const { screen, view, sendViewEvent } = await openBank();
    for (const time of [0, 90_000, 100_000, 110_000]) {
      expect(screen.queryByText('No connection')).not.toBeOnTheScreen();
      clock.mockReturnValue(time);
      await sendViewEvent(event, details);
    }
    expect(screen.getByText('No connection')).toBeOnTheScreen();
    await act(async () => view.current?.reload());
    expect(screen.getByTestId('page')).toBeOnTheScreen();
    clock.mockRestore();
  },
);

test('if the bank’s page does not load, a reload starts again with the app’s own page', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const view = createRef<WebViewHandle>();
  const screen = await render(
    <WebView ref={view} testID="page" source={{ html: '<form action="https://bank.example/">' }} />,
  );
  const before = screen.getByTestId('page');
  await act(async () => view.current?.reload());
  expect(screen.getByTestId('page')).not.toBe(before);
});

test('on Android, a reload after a failed form opens a new view, because Android does not send the form again', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const os = jest.replaceProperty(Platform, 'OS', 'android');
  const { screen, view, sendViewEvent } = await openBank();
  const url = `${bankUrl}login`;
  async function triesAgain() {
    const before = screen.getByTestId('page');
    await sendViewEvent('loadingError', { url });
    await act(async () => view.current?.reload());
    return screen.getByTestId('page') === before ? 'same view' : 'new view';
  }
  await sendViewEvent('shouldStartLoadWithRequest', { url });
  expect([await triesAgain(), await triesAgain()]).toEqual(['same view', 'same view']);
  await sendViewEvent('loadingStart', { url, loading: true });
  expect(await triesAgain()).toBe('new view');
  os.restore();
});

test('a message reaches a page only if the page belongs to the given site', () => {
  const messages: string[] = [];
  for (const origin of ['https://shop.example', 'https://shop.example.com'])
    new Function('location', 'window', createMessageScript('"secret"', 'https://shop.example'))(
      { origin },
      { dispatchEvent: ({ data }: MessageEvent) => messages.push(origin + data) },
    );
  expect(messages).toEqual(['https://shop.example"secret"']);
});
