import cloneDeep from 'lodash/cloneDeep';
import set from 'lodash/set';
import { vellsDataSource } from '@/data';
import { device } from '@/platform/device';
import type { DiscoveryFeed, MediaRecord, ScrollingEditorial } from '@/records/content';
import { actionCreators } from '@/store';
import { withStore } from '@/store/testing';
import { getAspectRatio, isHorizontal, isVertical } from './aspectRatio';
import { setCarouselItems } from './carousels';
import { DiscoveryService } from './DiscoveryService';
import { getElevatedPLPContent } from './elevatedList';
import { type FeedItem, getBlockType } from './feedItems';
import { generateSpacingStyles } from './feedStyles';
import { calculateMediaDimensions } from './media';

const { findContentType, findDeepLink, generateDeepLink, findMediaObj, resolveMedia } = DiscoveryService;

const screenSizeSpy = jest.spyOn(device, 'screen');
beforeEach(() => screenSizeSpy.mockReturnValue({ width: 390, height: 844 }));

test.each([
  ['that of the entry itself', { _content_type_uid: 'vma_discovery_feed_v1' }, 'discovery_feed'],
  ['missing if the name is too short', { _content_type_uid: 'feed_v1' }, undefined],
  [
    'the first valid one inside the entry',
    { module: { _content_type_uid: 'module_drops_v1' }, cards: [{}, { _content_type_uid: 'vma_product_carousel_v1' }] },
    'product_carousel',
  ],
])('the content type is %s', (_, record, type) => expect(findContentType(record)).toBe(type));

test.each([
  [
    'the custom one before any other',
    { custom_deep_link: 'vell://app/cart', product_id_deep_link: '1' },
    'custom_deep_link',
  ],
  ['the first one that is not empty', { custom_deep_link: '', product_id_deep_link: '1' }, 'product_id_deep_link'],
  ['none if all are empty', { category_deep_link: { category_id: '', facets: [] } }, undefined],
])('a link with several targets uses %s', (_, action, kind) => expect(findDeepLink(action)?.[0]).toBe(kind));

test('a link without a target keeps its text, and a link with an empty target is left out', () => {
  expect(generateDeepLink({ link_text: 'More' }, {})).toMatchObject({ text: 'More', deepLinkType: undefined });
  expect(generateDeepLink({ link_text: 'More', link_action: {} }, {})).toBeUndefined();
});

const createVideo = (pxWidth: number) => ({ pxWidth, pxLength: pxWidth * 2, scene7VideoUrl: `${pxWidth}.mp4` });
const videoRecord: Partial<MediaRecord> = { displayFileType: 'VIDEO', pxWidth: 1080, pxLength: 1920 };

test.each([
  [390, '640.mp4'],
  [1400, '1280.mp4'],
])('a screen that is %d points wide plays the video %s', (width, videoUrl) => {
  screenSizeSpy.mockReturnValue({ width, height: 844 });
  expect(resolveMedia({ ...videoRecord, adaptiveVideoSet: [createVideo(640), createVideo(1280)] })).toMatchObject({
    videoUrl,
  });
});

test.each([
  [
    { pxWidth: 2000, aspectRatioWidth: 4, aspectRatioLength: 5 },
    { w: 390, h: 487.5 },
  ],
  [
    { pxWidth: 200, pxLength: 100 },
    { w: 200, h: 195 },
  ],
  [{}, { w: 0, h: 0 }],
])('media with %j has the size %j', (media, size) => expect(calculateMediaDimensions(media)).toEqual(size));

test('pictures are found at any depth of a CMS entry, except in lists, and requested in the width of the screen', () => {
  const media = findMediaObj({ title: 'x', inner: { media: { imageBaseUrl: 'https://cdn.example/a b%20c?x' } } });
  expect(resolveMedia(media)?.bgImg).toMatch(/^https:\/\/cdn\.example\/a%20b%20c\?x&wid=\d+$/);
  expect(findMediaObj({ list: [{ pxWidth: 1 }] })).toBeUndefined();
});

test.each([
  [1920, 1080, '9:16', false, true],
  [1080, 1920, '16:9', true, false],
  [100, 100, '1:1', true, true],
  [0, 0, '<16:9', true, false],
])('height %d by width %d is %s', (height, width, ratio, horizontal, vertical) => {
  expect(getAspectRatio(height, width)).toBe(ratio);
  expect([isHorizontal(height, width), isVertical(height, width)]).toEqual([horizontal, vertical]);
});

test('a story begins with the texts of its card and leaves out what cannot be shown', () => {
  const story = {
    uid: 'story',
    title: 'Story',
    scrolling_editorial_blocks: [
      { spacer: { _metadata: { uid: 'space' }, spacer: '40px' } },
      { product_carousel: { category_id: '' } },
      { constructor: {} },
      {},
      { half_height_media: { half_height_media_aem: { pxWidth: 390, pxLength: 100 }, media_alt_text: 'Jeans' } },
      { cta_link: { link_text: 'Shop', link_action: { product_id_deep_link: '1' } } },
    ],
  } as unknown as ScrollingEditorial;
  const resolved = DiscoveryService.resolveScrollingEditorial(story, { eyebrow_text: 'New', headline_text: 'Jeans' });
  expect(resolved.data?.map(getBlockType)).toEqual(['eyebrowText', 'headlineText', 'spacer', 'media', 'link']);
  expect(resolved.data?.[2]).toMatchObject({ spacer: '40', uid: 'space' });
  expect(resolved.data?.[3]).toMatchObject({ media: { w: 390, accessibilityLabel: 'Jeans' }, uid: 'story' });
  expect(resolved.data?.[4]).toMatchObject({ link: { deepLink: '1', title: 'Story', uid: 'story' } });
});

test('the pages of a story keep their texts, and the text colour suits the picture', () => {
  const page = {
    cta_link: [{ link_text: 'Shop', link_action: { custom_deep_link: 'vell://app/cart' } }],
    overlay_color: 'Light Foreground, Dark Background',
    headline_text: 'Wide',
    _metadata: { uid: 'page' },
  };
  const { data } = DiscoveryService.resolvePagedEditorial({ title: 'Fits', pages: [page as never] });
  expect(data).toEqual([
    expect.objectContaining({ uid: 'page', feedItemType: 'page', mode: 'dark', headlineText: 'Wide' }),
  ]);
  expect(data[0]?.link).toMatchObject({ deepLink: 'vell://app/cart', title: 'Fits' });
  expect(DiscoveryService.getOverlayColor({})).toBe('light');
});

const createFeed = (...discovery_cards: object[]) =>
  ({ discovery_feed_layout: [{ discovery_cards }] }) as unknown as DiscoveryFeed;
const cardContent = { background_image_or_video_aem: { imageBaseUrl: 'https://cdn.example/a?b' } };

test('cards without a picture or a content type are left out', () => {
  const card = { _content_type_uid: 'vma_discovery_feed_card_v1', card_link: [{ uid: 'link' }] };
  const { items } = new DiscoveryService(
    createFeed(
      { ...card, discovery_card_content: { background_image_or_video_aem: {} } },
      { _content_type_uid: 'vma_paged_editorial_v1', discovery_card_content: cardContent },
      { discovery_card_content: cardContent },
      { ...card, discovery_card_content: cardContent },
    ),
  );
  expect(items).toEqual([expect.objectContaining({ link: expect.objectContaining({ deepLinkCardId: 'link' }) })]);
  expect(new DiscoveryService().items).toEqual([]);
});

test.each([
  ['men', 'women', false],
  ['x_men', 'x_men_jeans', false],
  ['men', 'women, men', true],
  ['men', ['women', 'men'], true],
])('the category %s shows a banner that is set for %j: %s', (id, category_id, hasBanner) => {
  const response = { entries: [{ uid: 'banner', category_id }] } as never;
  expect(Boolean(getElevatedPLPContent(id, response))).toBe(hasBanner);
});

test('spacing is given in steps of the theme or in points', () => {
  const styles = generateSpacingStyles({ pt: 'md', pb: 24, pl: null as never }, { spacing: { md: 20 } as never });
  expect(styles).toEqual({ paddingTop: 20, paddingBottom: 24 });
});

const listPaths = (value: object | undefined, start = ''): string[] =>
  Object.entries(value ?? {}).flatMap(([name, inner]) => [
    `${start}${name}`,
    ...(typeof inner === 'object' ? listPaths(inner, `${start}${name}.`) : []),
  ]);

describe('with the feed of the local back end', () => {
  const backEnd = withStore();

  test('the feed contains its stories and the products of its carousels, and a carousel that fails is removed', async () => {
    const { entries } = await vellsDataSource.cms.fetchDiscover();
    const service = new DiscoveryService(entries[0]);
    const carousels = (list: FeedItem[]) => list.filter(({ feedItemType }) => feedItemType === 'carousel');
    expect(Object.keys(service.scrollingEditorials)).toContain('link-trucker');
    expect(Object.keys(service.pagedEditorials)).toEqual(['link-fits']);
    const { length } = service.items;
    expect(carousels(service.items)).toHaveLength(3);

    actionCreators.productListHash.initItem(backEnd.dispatch, 'feed');
    await backEnd.next({ route: 'GET *men_new/products', status: 500 });
    expect(await setCarouselItems(service.items, 'feed', backEnd.dispatch)).toBe(false);
    expect(service.items).toHaveLength(length - 1);
    expect(carousels(service.items)).toEqual([
      expect.objectContaining({ headlineText: 'Dresses for warm days', items: expect.any(Array) }),
      expect.objectContaining({ headlineText: 'Shirts with a past', items: expect.any(Array) }),
    ]);
    const [first] = (carousels(service.items)[0] as { items: unknown[] }).items;
    expect(first).toMatchObject({
      key: expect.any(String),
      details: expect.stringMatching(/^\$/),
      bgImg: expect.any(String),
    });
  });

  test('a missing or invalid field removes at most its own card', async () => {
    jest.spyOn(console, 'error').mockImplementation(() => {});
    const { entries } = await vellsDataSource.cms.fetchDiscover();
    const whole = new DiscoveryService(entries[0]).items.length;
    const inCards = listPaths(entries[0]).filter((path) => path.includes('discovery_cards.'));
    const lost = inCards.flatMap((path) => {
      // An invalid field inside a story must not remove any card.
      const least = path.includes('open_editorial_content.0.') ? whole : whole - 1;
      return [null, 'odd', [null], {}].flatMap((odd) => {
        const { items } = new DiscoveryService(set(cloneDeep(entries[0] ?? {}), path, odd));
        return items.length < least ? [`${path}: ${JSON.stringify(odd)}`] : [];
      });
    });
    expect(lost).toEqual([]);
  });
});
