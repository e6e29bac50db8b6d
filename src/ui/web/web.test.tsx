import { act, render } from '@testing-library/react-native';
import { initializeStoryboard } from '@/core/analytics/replay';
import { fillRuntime } from '@/core/runtime';
import { env } from '@/env';
import { md5 } from '@/platform/crypto';
import { geofencing } from '@/platform/geofencing';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { View } from '@/platform/ui';
import * as webview from '@/platform/webview';
import { isTrustedPage, isWebPage } from './addresses';
import { createMemberMessage, handlePageMessage } from './pageMessages';
import { createPageScript } from './pageScripts';
import { WebViewWithActivityWrapper } from './WebViewWithActivity';

const { webPages } = env.app;
const shopUrl = `${webPages.mainSite}/US/en_US/features/vellsallday`;
const shopHost = new URL(shopUrl).host;
const handleDeepLink = jest.fn(async () => {});

beforeEach(() => {
  fillRuntime({ handleDeepLink });
  jest.clearAllMocks();
  stage.reset();
});

test.each([
  [shopUrl, true, true],
  ['https://example.com/', true, false],
  [`https://example.com/?from=${shopHost}`, true, false],
  [`https://example.com/@${shopHost}/`, true, false],
  [`http://${shopHost}@example.com/`, true, false],
  [`http://${shopHost}\\@example.com/`, false, false],
  [shopUrl.replace('localhost', 'localhost.example.com'), true, false],
  ['http://vell.example/', true, false],
  ['file:///data/secrets.html', false, false],
  ['javascript:alert(1)', false, false],
  ['vell://app/cart', false, false],
  ['not an address', false, false],
])('%s: is a web page %s, is trusted %s', (url, isPage, isTrusted) => {
  expect([isWebPage(url), isTrustedPage(url)]).toEqual([isPage, isTrusted]);
});

test('an address that is too long to be parsed is not a web page', () => {
  expect(isWebPage(`https://example.com${'/'.repeat(80_000)}`)).toBe(false);
});

test('only the brand’s own pages can control the app', () => {
  const dismissAll = jest.spyOn(navigation, 'dismissAllModals').mockResolvedValue();
  const messages = [
    { action: 'DEEPLINK', deeplink: 'vell://app/favorites' },
    { action: 'CLOSE_MODAL' },
    { action: 'BRAZE_EVENT', eventName: 'Joined', eventProperties: { from: 'page' } },
  ].map((message) => JSON.stringify(message));
  const getReactions = () => [
    handleDeepLink.mock.calls,
    dismissAll.mock.calls.length,
    stage.calls('marketing', 'event').length,
  ];

  for (const data of messages) handlePageMessage({ data, url: 'https://example.com/' });
  for (const data of ['{', '[]', 'null', '{"action":"OTHER"}']) handlePageMessage({ data, url: shopUrl });
  expect(getReactions()).toEqual([[], 0, 0]);
  for (const data of messages) handlePageMessage({ data, url: shopUrl });
  expect(getReactions()).toEqual([[['vell://app/favorites']], 1, 1]);
  dismissAll.mockRestore();
});

test('the signed message contains only the data that the page has requested', async () => {
  jest.spyOn(geofencing, 'permission').mockResolvedValue('GRANTED_FOREGROUND');
  jest
    .spyOn(geofencing, 'search')
    .mockResolvedValue([{ _id: '1', tag: 'us-store', externalId: '4321', description: 'Market Street' }]);
  const readClaims = async (names: string) => {
    const { type, token } = JSON.parse((await createMemberMessage(names, 'ann@example.com')) ?? '');
    expect(type).toBe('jwt');
    return JSON.parse(Buffer.from(token.split('.')[1], 'base64url').toString());
  };
  const trackingId = md5('ann@example.com');
  expect(await readClaims('trackingId,locationId')).toEqual({ trackingId, locationId: '4321' });
  expect(await readClaims('trackingId, locationId')).toEqual({ trackingId });
  expect(await readClaims('constructor')).toEqual({});
});

async function openShopPage(js?: string) {
  const post = jest.fn();
  let view: webview.WebViewProps | undefined;
  jest.spyOn(webview, 'WebView').mockImplementation(({ ref, ...props }: webview.WebViewProps) => {
    view = props;
    if (ref && typeof ref === 'object') ref.current = { post, inject: () => {}, back: () => {}, reload: () => {} };
    return <View />;
  });
  await render(<WebViewWithActivityWrapper url={shopUrl} js={js} postOnLoad="trackingId" />);
  return {
    post,
    script: () => view?.injectedScript,
    source: () => view?.source,
    sendMessage: (data: string, url: string) => view?.onMessage?.({ data, url }),
    /** Makes the view start to open these addresses, one after the other. */
    navigate: (...urls: string[]) =>
      act(async () => {
        for (const url of urls) view?.onNavigation?.({ url });
      }),
    load: (url: string, next?: string) =>
      act(async () => {
        view?.onLoadEnd?.({ url });
        if (next) view?.onNavigation?.({ url: next });
      }),
  };
}

test('the member’s token never reaches a page that has opened in the meantime', async () => {
  const { post, load } = await openShopPage();
  await load(shopUrl, 'https://example.com/');
  expect(post).not.toHaveBeenCalled();
  await load(shopUrl);
  expect(post).toHaveBeenCalledTimes(1);
});

test.each(['forget()', 'nothing.toForget()'])(
  '%s runs before the page opens, and the page opens even if the script fails',
  async (js) => {
    const { source } = await openShopPage(js);
    const { html, baseUrl } = source() as { html: string; baseUrl: string };
    expect(baseUrl).toBe(shopUrl);
    const steps: string[] = [];
    const run = new Function('forget', 'location', html.replace(/<.?script>/g, ''));
    try {
      run(() => steps.push('forgotten'), { replace: (url: string) => steps.push(url) });
    } catch {}
    expect(steps).toEqual(js === 'forget()' ? ['forgotten', shopUrl] : [shopUrl]);
  },
);

test('a foreign page is not recorded and cannot send messages, even while it starts to open a trusted page', async () => {
  initializeStoryboard();
  const getReplayCalls = () => stage.calls('replay').map(({ op }) => op);
  const { script, sendMessage, navigate, load } = await openShopPage();
  await load(shopUrl);
  expect(script()).toContain('_cls_detector');
  expect(getReplayCalls().at(-1)).toBe('view');

  await navigate('https://example.com/');
  await load('https://example.com/');
  await navigate('tel:1', shopUrl);
  expect(stage.calls('links', 'open')).toMatchObject([{ args: ['tel:1'] }]);
  expect(script()).not.toContain('_cls_detector');
  expect(getReplayCalls().at(-1)).toBe('endView');
  sendMessage('{"action":"DEEPLINK","deeplink":"vell://app/cart"}', shopUrl);
  expect(handleDeepLink).not.toHaveBeenCalled();

  await load(shopUrl);
  expect(getReplayCalls().at(-1)).toBe('view');
});

test.each([
  [shopUrl, ['div.navbar', '.zf-mlr-sm-30'], ['hamburger-menu', 'top-banner']],
  [`${webPages.knowledgeBase}/hc/en-us`, ['recent-activity-block', 'iframe#launcher'], ['hamburger-menu']],
  [webPages.indiaSite.toUpperCase(), ['top-banner'], ['div.navbar']],
  ['https://example.com/', [], ['querySelector']],
])('elements that are useless inside the app are hidden: %s', (url, present, absent) => {
  const script = createPageScript(url);
  expect(() => new Function(script)).not.toThrow();
  for (const part of present) expect(script).toContain(part);
  for (const part of absent) expect(script).not.toContain(part);
});

test('a page’s new window opens in the phone’s browser, except during a payment', async () => {
  const views: webview.WebViewProps[] = [];
  jest.spyOn(webview, 'WebView').mockImplementation((props: webview.WebViewProps) => {
    views.push(props);
    return <View />;
  });
  await render(<WebViewWithActivityWrapper url={shopUrl} />);
  for (const url of ['https://labels.example/1.pdf', 'javascript:alert(1)']) views[0]?.onWindow?.({ url });
  expect(stage.calls('links', 'open')).toMatchObject([{ args: ['https://labels.example/1.pdf'] }]);
  await render(<WebViewWithActivityWrapper url={shopUrl} onNavStateChange={() => {}} />);
  expect(views.at(-1)?.onWindow).toBeUndefined();
});
