import { act, configure, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { createAndLogVellsError } from '@/core/errors';
import { setCurrentMember } from '@/core/person';
import { fillRuntime } from '@/core/runtime';
import { vellsDataSource, vkaDataSource } from '@/data';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { View } from '@/platform/ui';
import * as video from '@/platform/video';
import { ApiRequestStatus, actionCreators } from '@/store';
import { setProductCarousel } from '../content/carousels';
import type { FeedCarouselItem } from '../content/feedItems';
import { parseInlineStyle, writeSvg } from '../content/marketingMarkup';
import { FeedBlock } from './FeedBlock';
import { useCarouselProducts } from './useCarouselLoader';
import { sendFeedLink, useDeepLinks } from './useDeepLinks';
import { parsePersonalisedItems } from './useFeed';
import { useSweepstakes } from './useSweepstakes';

// The first test takes longer, because it also loads the modules of the screens.
configure({ asyncUtilTimeout: 5000 });

test.each([
  ['margin-top:10px; color: red', { marginTop: 10, color: 'red' }],
  ['width:50%;nonsense;;', { width: '50%' }],
  ['position:fixed;position:absolute', { position: 'absolute' }],
  ['position:fixed', {}],
  ['POSITION:fixed', {}],
])('the inline style "%s" becomes a style of the app', (style, expected) =>
  expect(parseInlineStyle(style)).toEqual(expected),
);

test('an SVG drawing keeps its `viewBox`', () => {
  const node = { type: 'tag', name: 'svg', attribs: { viewbox: '0 0 24 24', width: '48' }, parent: null };
  expect(writeSvg(node)).toBe('<svg viewBox="0 0 24 24" width="48" />');
});

test.each([
  ['tel:+18005550100', 'outside'],
  ['/cart', 'inside'],
  ['vell://app/cart', 'inside'],
  ['other-app:cart', 'nowhere'],
])('if the phone reports that it can open only the app’s own links, %s opens %s', async (deepLink, place) => {
  stage.scriptAnswer('links', 'canOpen', (url: string) => url.startsWith('vell:'));
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  const follow = jest.fn().mockResolvedValue(undefined);
  fillRuntime({ handleDeepLink: follow });
  const { unmount } = await renderHook(() => useDeepLinks());
  sendFeedLink({ deepLinkType: 'custom_deep_link', deepLink });
  await act(async () => void (await new Promise((resolve) => setTimeout(resolve, 50))));
  expect(open.mock.calls).toEqual(place === 'outside' ? [[deepLink]] : []);
  expect(follow.mock.calls).toEqual(place === 'inside' ? [['vell://app/cart']] : []);
  await unmount();
  open.mockRestore();
});

test('products of a personalised carousel open like all other products', () => {
  const [carousel] = parsePersonalisedItems([null, { feedItemType: 'carousel', items: [] }]) as FeedCarouselItem[];
  expect(carousel?.itemMapper({ key: '501' } as never)).toMatchObject({ deepLink: '501' });
  expect(carousel?.link).toEqual({ hide: true });
});

test('a carousel loads other products if the next feed changes its category', async () => {
  const load = jest.fn();
  const show = (category_id: string) =>
    useCarouselProducts(setProductCarousel({ category_id } as never) as FeedCarouselItem, {
      products: {},
      productsOf: () => undefined,
      load,
    });
  const { rerender } = await renderHook(show, { initialProps: 'men' });
  await rerender('men');
  await rerender('women');
  expect(load.mock.calls.map(([{ link }]) => link.deepLink.category_id)).toEqual(['men', 'women']);
});

test('if a sweepstakes form is closed and opened again during an entry, it sends no second entry and shows the result', async () => {
  let reply = (_answer: object) => {};
  const send = jest.spyOn(vkaDataSource.user, 'entrySweepstakes').mockReturnValue(
    new Promise((resolve) => {
      reply = resolve as typeof reply;
    }),
  );
  const row = await renderHook(() => useSweepstakes('denim', 'sam'));
  await act(async () => row.result.current.enter());
  await row.unmount();
  const { result } = await renderHook(() => useSweepstakes('denim', 'sam'));
  expect(result.current.isBusy).toBe(true);
  await act(async () => result.current.enter());
  await act(async () => reply({ status: 'success' }));
  expect(result.current).toMatchObject({ isBusy: false, step: 'success_confirmation' });
  expect(send).toHaveBeenCalledTimes(1);
  send.mockRestore();
});

const media = { image_or_video_aem: { imageBaseUrl: 'https://cdn.example/a?b', pxWidth: 100, pxLength: 100 } };
const createCard = (headline_text: string, more?: object) => ({
  _content_type_uid: 'vma_discovery_feed_card_v1',
  uid: headline_text,
  discovery_card_content: { eyebrow_text: null, headline_text, background_image_or_video_aem: media },
  ...more,
});
const createFeedState = (...discovery_cards: unknown[]) => ({
  cms: {
    data: { discoverDetail: { entries: [{ uid: 'feed', title: '', discovery_feed_layout: [{ discovery_cards }] }] } },
  },
  appGlobal: { isAppReady: true },
});

test('invalid cards are left out, and the rest of the feed is shown', async () => {
  const offer = {
    metadata: { success: false },
    data: { entries: [null, { feedItemType: 'card', headlineText: { en: 'No text' } }] },
  };
  stage.scriptAnswer('target', 'retrieve', JSON.stringify(offer));
  const state = createFeedState(
    null,
    { uid: 'half', discovery_card_content: {} },
    { _content_type_uid: 'x' },
    createCard('Whole'),
  );
  const discover = [
    { type: 'standardCard', headlineText: 'From marketing' },
    {
      type: 'htmlCard',
      html: '<p style="color: red">Markup</p><script>alert(1)</script><primary-button href="vell://app/cart">Bag</primary-button>',
    },
    { type: 'unheard of' },
  ];
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await renderScreen('DiscoverScreen', {}, { state: { ...state, braze: { data: { discover } } } as never });
  expect(await screen.findByText('From marketing', { includeHiddenElements: true })).toBeTruthy();
  const list = screen.getByTestId('discover-feed');
  const size = { height: 4000, width: 390 };
  await fireEvent(list, 'layout', { nativeEvent: { layout: size } });
  await fireEvent(list, 'contentSizeChange', size.width, size.height);
  expect(await screen.findByText('Markup')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'bag' })).toBeTruthy();
  expect(screen.queryByText(/alert/)).toBeNull();
  expect(await screen.findByText('Whole', { includeHiddenElements: true })).toBeTruthy();
  jest.restoreAllMocks();
});

const setPersonalisedHeadline = (headlineText: string) =>
  stage.scriptAnswer(
    'target',
    'retrieve',
    JSON.stringify({ metadata: { success: false }, data: { entries: [{ feedItemType: 'card', headlineText }] } }),
  );

test('personalised content for one member is not shown to the next person', async () => {
  setCurrentMember('sam@example.com');
  setPersonalisedHeadline('For Sam');
  await renderScreen('DiscoverScreen', {}, { state: createFeedState(createCard('For all')) as never });
  expect(await screen.findByRole('link', { name: /for sam/ })).toBeTruthy();
  setPersonalisedHeadline('For anybody');
  await act(async () => setCurrentMember());
  expect(await screen.findByRole('link', { name: /for anybody/ })).toBeTruthy();
  expect(screen.queryByRole('link', { name: /for sam/ })).toBeNull();
});

test('a refresh loads new personalised content even if the rest of the feed is the same', async () => {
  setPersonalisedHeadline('For guests');
  const { dispatch } = await renderScreen(
    'DiscoverScreen',
    {},
    { state: createFeedState(createCard('For all')) as never },
  );
  expect(await screen.findByRole('link', { name: /for guests/ })).toBeTruthy();
  setPersonalisedHeadline('For members');
  const { fetchContentCards } = actionCreators.braze;
  await act(async () => void fetchContentCards.start(dispatch));
  await act(async () => void fetchContentCards.done(dispatch, {}));
  expect(await screen.findByRole('link', { name: /for members/ })).toBeTruthy();
});

test('each card opens its own story, even if editors have copied the card with its id', async () => {
  const cardOf = (name: string) => {
    const story = {
      uid: `story ${name}`,
      _content_type_uid: 'vma_scrolling_editorial_v1',
      scrolling_editorial_blocks: [{ copy: { copy_rich_text: `<p title="">Story of ${name}<br></p><p> </p>` } }],
    };
    const { discovery_card_content, ...more } = createCard(name);
    return {
      ...more,
      discovery_card_content: { ...discovery_card_content, deep_link_card_id: 'copied' },
      card_link: [{ uid: name, link_text: name, link_action: { open_editorial_content: [story] } }],
    };
  };
  const state = createFeedState(cardOf('First'), cardOf('Second'));
  const store = await renderScreen('DiscoverScreen', {}, { state: state as never });
  const button = await screen.findByRole('button', { name: 'First' });
  await waitFor(() => expect(store.getState().cms.feedItems).toHaveLength(1));
  await fireEvent.press(button);
  expect(await screen.findByText('Story of First')).toBeTruthy();
});

test('a list opened from a story has its category as the title, and not the text of the button', async () => {
  const push = jest.spyOn(navigation, 'push').mockResolvedValue('');
  const link = { text: 'Shop now', deepLinkType: 'category_deep_link', deepLink: { category_id: 'men' } } as const;
  const { unmount } = await renderHook(() => useDeepLinks());
  await render(
    <FeedBlock
      componentId="story"
      block={{ feedItemType: 'block', _contentType: 'scrolling_editorial', link }}
      index={0}
    />,
  );
  await fireEvent.press(screen.getByText('SHOP NOW'));
  const lists = push.mock.calls.map(([, { component }]) => component.passProps);
  expect(lists).toMatchObject([{ query: { categoryId: 'men' }, headerTitle: '' }]);
  await unmount();
  push.mockRestore();
});

test('without editorial content, the feed shows cards of the marketing service, or else a retry', async () => {
  const state = createFeedState();
  state.cms.data.discoverDetail.entries = [];
  const request = { fetchDiscoverDetail: { status: ApiRequestStatus.Success } };
  const cms = { ...state.cms, requests: request };
  await renderScreen('DiscoverScreen', {}, { state: { ...state, cms } as never });
  expect(await screen.findByRole('button', { name: /try again/i })).toBeTruthy();
  await screen.unmount();
  const braze = { data: { discover: [{ type: 'standardCard', headlineText: 'From marketing' }] } };
  await renderScreen('DiscoverScreen', {}, { state: { ...state, cms, braze } as never });
  expect(await screen.findByText('From marketing', { includeHiddenElements: true })).toBeTruthy();
});

test('a card of the marketing service plays its film while it is visible', async () => {
  const film = jest.spyOn(video, 'Video').mockReturnValue(<View />);
  const braze = { data: { discover: [{ type: 'standardCard', videoUrl: 'https://cdn.example/film.mp4' }] } };
  await renderScreen('DiscoverScreen', {}, { state: { ...createFeedState(), braze } as never });
  const { data, onViewableItemsChanged } = (await screen.findByTestId('discover-feed')).props;
  const viewableItems = [{ item: data[0], index: 0, key: 'film', isViewable: true }];
  await act(async () => onViewableItemsChanged({ viewableItems, changed: [] }));
  expect(film.mock.lastCall?.[0].paused).toBe(false);
  film.mockRestore();
});

test('a link of the feed opens a list if it has filters but no category, and nothing if it has neither', async () => {
  const push = jest.spyOn(navigation, 'push').mockResolvedValue('');
  const { unmount } = await renderHook(() => useDeepLinks());
  for (const category_facets of [[], [{ facet_type: 'color', facet_value: 'Blue' }]])
    sendFeedLink({ deepLinkType: 'category_deep_link', deepLink: { category_id: '', category_facets } });
  const lists = push.mock.calls.map(([, { component }]) => component.passProps);
  expect(lists).toMatchObject([{ query: { keyword: ':relevance:color:Blue' } }]);
  await unmount();
  push.mockRestore();
});

test('without a connection, a landing page offers a retry and does not say that the page is missing', async () => {
  const fetchLandingPage = jest.spyOn(vellsDataSource.cms, 'fetchLandingPage');
  fetchLandingPage.mockRejectedValueOnce(createAndLogVellsError({ errorType: 'NetworkError' }));
  fetchLandingPage.mockResolvedValue({ entries: [] });
  await renderScreen('LandingPageScreen', { landingPageId: 'summer' });
  const retry = await screen.findByRole('button', { name: /try again/i });
  expect(screen.queryByText('Page not found')).toBeNull();
  await fireEvent.press(retry);
  expect(await screen.findByText('Page not found')).toBeOnTheScreen();
  fetchLandingPage.mockRestore();
});

test('drops can be loaded again after a failure, and incomplete drops are still shown', async () => {
  const unnamed = { push_notification_campaign_id: 'drop' };
  const drops = {
    _content_type_uid: 'module_drops_v1',
    tiles_coming_soon: [null, { headline_text: 'After dark' }, unnamed],
  };
  await renderScreen(
    'UpcomingDropsScreen',
    {},
    {
      state: { cms: { requests: { fetchNavigationDetail: { status: ApiRequestStatus.Error } } } } as never,
      replies: { cms: { fetchNavigation: { entries: [{ modules: [drops] }] } as never } },
    },
  );
  await fireEvent.press(await screen.findByRole('button', { name: /try again/i }));
  expect(await screen.findByText('After dark')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'notify me' })).toBeTruthy();
});
