import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { links } from '@/platform/links';
import { stage } from '@/platform/stage';
import { Animated, Text } from '@/platform/ui';
import { CMSBannerStacked, type ContentProvider, MultiCarousel, ZoomCarousel } from '.';
import type { MultiCarouselHandle } from './carousel/MultiCarousel';
import { getPageAtOffset, getPageLayout } from './carousel/paging';
import {
  getDragAction,
  getDraggedOffset,
  getGalleryGeometry,
  getOffsetOfPicture,
  getOpeningOffset,
} from './zoom/geometry';

// With real timers, animations would continue after the end of a test.
beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
  stage.reset();
});

test.each([
  [5, { containerWidth: 400 }, [200, 400, 3]],
  [5, { containerWidth: 500, itemsPerPage: 2.5 }, [200, 400, 3]],
  [3, { containerWidth: 400, itemsPerPage: 1, peekSize: 20 }, [380, 380, 3]],
  [3, { containerWidth: 400, itemsPerPage: 1, peekSize: 20, centerMode: true }, [360, 360, 3]],
  [3, { containerWidth: 400, itemsPerPage: 0.5 }, [800, 800, 3]],
])('calculates the page layout of %i items in %j', (count, layout, expected) => {
  const { itemWidth, pageWidth, pageCount } = getPageLayout(count, layout);
  expect([itemWidth, pageWidth, pageCount]).toEqual(expected);
});

test.each([
  [650, 300, 3],
  [590, 300, 1],
  [-20, 300, 0],
  // Phones round offsets to whole pixels, so page 1 is at 133 and not at 133.33.
  [133, 133.33, 1],
  [267, 133.33, 2],
])('finds the page at scroll offset %i', (offset, width, page) => {
  expect(getPageAtOffset(offset, width, 4)).toBe(page);
});

describe('MultiCarousel', () => {
  const items = ['a', 'b', 'c', 'd', 'e'];
  const draw = (item: string) => <Text>{item}</Text>;

  test('shows arrows only where there is another page', async () => {
    const changed = jest.fn();
    const carousel = <MultiCarousel items={items} renderItem={draw} showArrow onSlideChange={changed} />;
    const { rerender } = await render(carousel);
    expect(screen.queryByRole('button', { name: 'Show previous' })).toBeNull();
    await fireEvent.press(screen.getByRole('button', { name: 'Show next' }));
    await fireEvent.press(screen.getByRole('button', { name: 'Show next' }));
    expect(screen.queryByRole('button', { name: 'Show next' })).toBeNull();
    expect(changed).toHaveBeenLastCalledWith({ currentIndex: 1, nextIndex: 2 });
    // If the current page disappears, the carousel moves to the last page.
    await rerender(<MultiCarousel items={items.slice(0, 3)} renderItem={draw} showArrow />);
    expect(screen.queryByRole('button', { name: 'Show next' })).toBeNull();
    await fireEvent.press(screen.getByRole('button', { name: 'Show previous' }));
    expect(screen.queryByRole('button', { name: 'Show previous' })).toBeNull();
  });

  test.each([
    ['a long drag turns the page', 81, 0, 1],
    ['a short but fast drag turns the page', 60, -0.6, 1],
    ['a short and slow drag does not turn the page', 60, -0.2, 0],
  ])('on Android, %s', async (_drag, x, speed, page) => {
    stage.emit('device', 'change', { os: 'android' });
    const indicator = jest.fn(() => null);
    const { root } = await render(<MultiCarousel items={items} renderItem={draw} renderPageIndicator={indicator} />);
    const [list] = root?.queryAll(({ type }) => type === 'RCTScrollView') ?? [];
    if (!list) throw new Error('No list');
    await fireEvent(list, 'scrollBeginDrag', { nativeEvent: { contentOffset: { x: 0 } } });
    await fireEvent(list, 'scrollEndDrag', { nativeEvent: { contentOffset: { x }, velocity: { x: speed } } });
    expect(indicator).toHaveBeenLastCalledWith(page, 5);
  });

  test('calls `itemUpdated` with the visible item after an update', async () => {
    const updated = jest.fn();
    const handle = createRef<MultiCarouselHandle>();
    const carousel = (carouselItems: string[]) => (
      <MultiCarousel ref={handle} items={carouselItems} itemsPerPage={1} renderItem={draw} itemUpdated={updated} />
    );
    const { rerender } = await render(carousel(items));
    await act(async () => handle.current?.goTo(1, { animated: false }));
    await rerender(carousel(['a', 'new', 'c']));
    expect(updated).toHaveBeenLastCalledWith('b', 'new', 1, expect.any(Function));
  });
});

describe('banners', () => {
  const picture = { path: 'https://example.com/a.jpg', width: 200, height: 100 };
  const show = async (instances: unknown[], props = {}) => {
    const provider = { contentForSlot: async () => ({ instances }) } as unknown as ContentProvider;
    await render(
      <CMSBannerStacked
        {...props}
        cmsProviderManagementConfig={provider}
        cmsProviderGroup="Home"
        cmsProviderSlot="Top"
      />,
    );
  };

  test('keep the aspect ratio of the picture and open its link', async () => {
    const open = jest.spyOn(links, 'open').mockResolvedValue();
    await show([{ Title: 'Denim', Image: picture, Link: 'https://example.com/denim' }], { imageWidth: 300 });
    expect(screen.getByLabelText('Denim')).toHaveStyle({ width: 300, height: 150 });
    await fireEvent.press(screen.getByRole('link'));
    expect(open).toHaveBeenCalledWith('https://example.com/denim');
  });

  test('pass links of any format to `onPress`', async () => {
    const pressed = jest.fn();
    const denim = { Title: 'Denim', Image: picture, Link: '/c/denim' };
    await show([denim], { onPress: pressed });
    await fireEvent.press(screen.getByRole('link'));
    expect(pressed).toHaveBeenCalledWith(denim);
  });

  test('do not open dangerous links, and skip incomplete instances', async () => {
    const broken = [{ Title: 'No picture' }, { Title: 'Text', Image: 'a.jpg' }, { Image: { path: 7 } }];
    await show([...broken, { Title: 'Script', Image: picture, Link: 'javascript:alert(1)' }]);
    expect(screen.getByLabelText('Script')).toBeTruthy();
    expect(screen.queryAllByRole('link')).toEqual([]);
    expect(screen.queryByLabelText('No picture')).toBeNull();
  });
});

test('a gallery fades in once, and not again when the shopper turns to the next picture', async () => {
  await render(<ZoomCarousel images={[{ src: 1 }, { src: 2 }]} showArrow />);
  const animate = jest.spyOn(Animated, 'timing');
  await fireEvent.press(screen.getByRole('button', { name: 'Show next' }));
  expect(screen.getByRole('button', { name: 'Show previous' })).toBeTruthy();
  expect(animate).not.toHaveBeenCalled();
});

describe('the zoom view', () => {
  const window = { width: 400, height: 800 };
  const gallery = getGalleryGeometry({ window, count: 3, peekSize: 30, gapSize: 10, centerMode: false });

  test('starts exactly over the picture in the carousel', () => {
    const { imageSize, stripWidth, step } = gallery;
    const frame = { x: 12, y: 90, width: imageSize, height: imageSize };
    const { x, y } = getOpeningOffset(gallery, 2, frame);
    // The strip of all pictures is scaled around its centre, which is at half the height of the window.
    const scale = imageSize / window.width;
    const left = (stripWidth * (1 - scale)) / 2 + x + 2 * step * scale;
    // In the scaled strip, the third picture must be exactly over the same picture in the carousel.
    expect(left).toBeCloseTo(frame.x);
    expect((window.height - imageSize) / 2 + y).toBeCloseTo(frame.y);
  });

  test.each([
    ['beyond the first picture at a third of the speed', 0, 90, 30],
    ['a picture in the middle at full speed', 1, 90, getOffsetOfPicture(gallery, 1).x + 90],
    ['beyond the last picture at a third of the speed', 2, -90, getOffsetOfPicture(gallery, 2).x - 30],
  ])('drags %s', (_picture, index, dx, x) => expect(getDraggedOffset(gallery, index, dx)).toBeCloseTo(x));

  test.each([
    [{ dx: 80 }, true, 'rest'],
    [{ dx: 81 }, true, 'previous'],
    [{ dx: -81 }, true, 'next'],
    [{ dx: -9, vx: -0.6 }, true, 'next'],
    [{ dy: 100 }, false, 'rest'],
    [{ dy: -101 }, false, 'close'],
    [{ dy: 9, vy: 0.6 }, false, 'close'],
  ])('a drag of %j, horizontal: %s, leads to "%s"', (drag, isHorizontal, outcome) => {
    expect(getDragAction({ dx: 0, dy: 0, vx: 0, vy: 0, ...drag }, isHorizontal)).toBe(outcome);
  });
});
