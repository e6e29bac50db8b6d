import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { events } from '@/platform/events';
import { MediaCard } from '../components/MediaCard';
import { resolveTheme, ThemeProvider } from '../theme/ThemeProvider';
import { vellsTheme } from '../theme/vellsTheme';
import { cleanHtml } from './cleanHtml';
import { Feed } from './Feed';
import { FeedHTML } from './FeedHTML';
import type { FeedItemRecord } from './FeedItem';
import { getStyle } from './feedHtmlStyle';
import { FEED_DEEP_LINK, feedItemKeyExtractor, getMediaSize } from './feedModel';

const htmlWithLinks = 'See <a href="https://a.example/1">one</a> and <A class="b" href="https://B.example/2">two</a>.';

test.each([
  [['b.example'], 'See <a href="https://a.example/1">one</a> and two.'],
  [['a.example', 'B.EXAMPLE'], 'See one and two.'],
  [['c.example'], htmlWithLinks],
])('removes links to %s', (suppressed, expected) => {
  expect(cleanHtml(htmlWithLinks, suppressed)).toBe(expected);
});

test('corrects doubled quotes', () => {
  const html = '<a href=""/shop"" title="">Shop</a><img alt=""/>';
  expect(cleanHtml(html)).toBe('<a href="/shop" title="">Shop</a><img alt=""/>');
});

test('HTML elements have the styles of the theme, which callers can override', () => {
  const theme = resolveTheme({ theme: vellsTheme, mode: 'light', variant: 'default' });
  expect(getStyle(theme).h2).toMatchObject({ fontSize: 24, fontFamily: 'Interstate-Bold', color: '#101112' });
  expect(getStyle(theme).p).toMatchObject({ lineHeight: 24, marginBottom: 20 });
  const white = getStyle(theme, { color: '#fff', styles: { p: { fontSize: 9 } } });
  expect(white.b).toMatchObject({ color: '#fff', fontFamily: 'Arial-BoldMT' });
  expect(white.a).toMatchObject({ color: 'rgb(194, 23, 52)', textDecorationLine: 'underline' });
  expect(white.p).toEqual({ fontSize: 9 });
});

test.each(['5 m<sup>2</sup>', '<div>5 m<sup>2</sup></div>', '<p>5 m<sup>2</sup></p>'])(
  'superscript text in %s is small',
  async (html) => {
    await render(
      <ThemeProvider>
        <FeedHTML rawHtml={html} />
      </ThemeProvider>,
    );
    expect(screen.getByText('2')).toHaveStyle({ fontSize: 12 });
  },
);

test.each([
  [{ w: 1200, h: 800 }, 400, 266.67],
  [{ w: '300', h: '200' }, 300, 266.67],
  [{ w: 1200, aspectRatio: '16:9' }, 400, 225],
  [{ aspectRatio: '1:1' }, 400, 400],
  [{ h: 100 }, 400, 100],
])('a picture with %j fits into a block of 400 pixels', (media, width, height) => {
  const size = getMediaSize(media, 400);
  expect([size.width, size.height]).toEqual([width, expect.closeTo(height, 1)]);
});

test('a picture without a size is as wide as its block', () => expect(getMediaSize({}, 400)).toEqual({ width: 400 }));

test('the key of a feed item contains its index, and its id if it has one', () => {
  expect([{ uid: 'xyz' }, {}].map((item) => feedItemKeyExtractor(item, 3))).toEqual(['3-xyz', '3']);
});

type FeedProps = ComponentProps<typeof Feed>;
const renderFeed = (data: unknown[], props?: Omit<FeedProps, 'data'>) =>
  render(
    <ThemeProvider>
      <Feed testID="feed" w={400} h={600} {...props} data={data as FeedItemRecord[]} />
    </ThemeProvider>,
  );

const link = { text: 'Shop', deepLink: 'vell://app/shop', deepLinkType: 'custom', onPressEventName: FEED_DEEP_LINK };

function listenToLinks() {
  const listener = jest.fn();
  const sub = events.on(FEED_DEEP_LINK, listener);
  return { listener, sub };
}

test('if several fields of a block have content, only the first one is shown', async () => {
  await renderFeed([
    { feedItemType: 'block', copy: '', headlineText: 'Headline', eyebrowText: 'Eyebrow' },
    { feedItemType: 'block', copy: '' },
    { feedItemType: 'module', headlineText: 'Module' },
    { feedItemType: 'block', html: '<p>Made of H<sub>2</sub>O</p>' },
    { feedItemType: 'block', link: { ...link, text: 'Hidden', hide: true } },
  ]);
  expect(screen.getByText('Headline')).toBeOnTheScreen();
  expect(screen.getByText(/^Made of H/)).toBeOnTheScreen();
  for (const text of ['Eyebrow', 'Module', 'Hidden']) expect(screen.queryByText(text)).toBeNull();
});

test('fields with the value null count as missing', async () => {
  const none = { htmlProps: null, htmlStyleProps: null, link: null, media: null };
  await renderFeed([
    { feedItemType: 'page', headlineText: 'Page', justify: null, ...none },
    { feedItemType: 'block', html: '<p>Text</p>', ...none },
    { feedItemType: 'block', media: { bgImg: 'https://a/b.png', aspectRatio: null, w: null, h: null } },
    { feedItemType: 'carousel', headlineText: 'Carousel', items: null, link: null },
    { feedItemType: 'block', carousel: { headlineText: 'Carousel', items: null, link: null } },
  ]);
  expect(screen.getByText('Page').parent?.parent).toHaveStyle({ justifyContent: 'center' });
  expect(screen.getByText('Text')).toBeOnTheScreen();
  expect(screen.getAllByText('Carousel')).toHaveLength(2);
});

test('a press on a link or a product sends an event with its target', async () => {
  const { listener, sub } = listenToLinks();
  const items = [{ key: 'P1', description: '501 Original', details: '$89.50' }];
  await renderFeed([
    { feedItemType: 'block', link },
    {
      feedItemType: 'carousel',
      items,
      itemMapper: ({ key }: { key: string }) => ({ key }),
      link: { ...link, hide: true },
    },
  ]);
  await fireEvent.press(screen.getByRole('link', { name: 'Shop' }));
  expect(listener).toHaveBeenLastCalledWith(link);
  await fireEvent.press(screen.getByText('501 Original'));
  expect(listener).toHaveBeenLastCalledWith({ key: 'P1' });
  sub.remove();
});

test.each(['FlatList', 'ScrollView', 'View'] as const)('a feed with a %s does not change its records', async (as) => {
  const data = ['First', 'Last'].map((headlineText) =>
    Object.freeze({
      feedItemType: 'card',
      headlineText,
      showSkein: false,
      media: { w: 1200, bgImg: 'https://a/b.png' },
    }),
  );
  await renderFeed(data, { as, tapToNext: true, mediaProps: { muted: false } });
  expect(screen.getByTestId('feed')).toHaveStyle({ width: 400, height: 600 });
  expect(screen.getAllByRole('button').map((card) => card.props.accessibilityLabel)).toEqual(['First', 'Last']);
  // The cards set `showSkein` to false. This value must not be dropped like an empty text.
  expect(JSON.stringify(screen.toJSON())).not.toContain('rgba(16, 17, 18, 0.25)');
});

test('a media card shows its button even if the link has no text', async () => {
  await render(
    <ThemeProvider>
      <MediaCard bgImg="https://a/b.png" link={{ deepLink: 'vell://app/shop', text: '' }} />
      <MediaCard bgImg="https://a/b.png" link={{ deepLink: '', text: 'Only a text' }}>
        <FeedHTML rawHtml="<p>Below</p>" />
      </MediaCard>
    </ThemeProvider>,
  );
  expect(screen.getAllByRole('link')).toHaveLength(1);
  expect(screen.getByText('Below')).toBeOnTheScreen();
});
