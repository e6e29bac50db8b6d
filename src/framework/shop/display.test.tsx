import { fireEvent, render, screen } from '@testing-library/react-native';
import { images } from '@/platform/ui';
import { LocationItem, ProductItem, ProductItemImage, ProductMetadata, ReviewItem } from '.';
import { getReviewValue } from './products/ProductItem';
import { getStarFills } from './reviews/ReviewIndicator';
import { isRecommendationShown, RecommendationDisplayTypes } from './reviews/ReviewItem';
import { animatedScrollTo } from './stores/animatedScrollTo';
import { DistanceUnit, formatDistance, formatHours } from './stores/storeTexts';

test.each([
  [0, 5, [0, 0, 0, 0, 0]],
  [2.74, 5, [1, 1, 0.5, 0, 0]],
  [2.76, 5, [1, 1, 1, 0, 0]],
  [3.2, 5, [1, 1, 1, 0, 0]],
  [3.25, 5, [1, 1, 1, 0.5, 0]],
  [3.75, 5, [1, 1, 1, 0.5, 0]],
  [4.8, 5, [1, 1, 1, 1, 1]],
  [7, 5, [1, 1, 1, 1, 1]],
  [1.5, 3, [1, 0.5, 0]],
  [undefined, 5, []],
])('a rating of %d out of %d is rounded to half stars', (value, base, stars) =>
  expect(getStarFills(value, base)).toEqual(stars),
);

test.each([
  [{ statistics: { averageRating: 4 }, summary: { averageRating: 3 } }, 4],
  [{ statistics: { averageRating: 0 }, summary: { averageRating: 3 } }, 3],
  [{ statistics: { averageRating: 0 } }, undefined],
  [{}, 2],
  [undefined, 2],
])('the average rating of the review %j is %s', (review, rating) =>
  expect(getReviewValue('averageRating', review, 2)).toBe(rating),
);

test('a product without ratings has neither stars nor a count', async () => {
  await render(<ProductMetadata title="Jeans" review={{ statistics: { averageRating: null, reviewCount: null } }} />);
  expect(screen.queryByRole('image')).toBeNull();
  expect(screen.queryByText(/[★(]/, { includeHiddenElements: true })).toBeNull();
});

test('a new picture gets its own size, even if the previous one was not found', async () => {
  const size = jest.spyOn(images, 'size').mockRejectedValueOnce(new Error('Not found'));
  size.mockResolvedValueOnce({ width: 100, height: 150 });
  const { rerender } = await render(<ProductItemImage image={{ uri: 'old.jpg' }} />);
  await fireEvent(screen.root as never, 'layout', { nativeEvent: { layout: { width: 200 } } });
  await rerender(<ProductItemImage image={{ uri: 'new.jpg' }} />);
  expect(screen.root?.children[0]).toHaveStyle({ width: 200, height: 300 });
  size.mockRestore();
});

test('a press on the button of a product card does not open the product', async () => {
  const [opened, added] = [jest.fn(), jest.fn()];
  await render(
    <ProductItem
      title="Jeans"
      hideTitle
      onPress={opened}
      buttonText="Add"
      onButtonPress={added}
      promotions={[]}
      promos={['Sale']}
    />,
  );
  await fireEvent.press(screen.getByRole('button', { name: 'Add' }));
  expect([opened.mock.calls.length, added.mock.calls.length]).toEqual([0, 1]);
  await fireEvent.press(screen.getByRole('button', { name: 'Jeans' }));
  expect([opened.mock.calls.length, added.mock.calls.length]).toEqual([1, 1]);
  expect(screen.queryByText(/Jeans|Sale/)).toBeNull();
});

const { Never, Always, PositiveOnly, NegativeOnly } = RecommendationDisplayTypes;
test.each([
  [undefined, [true, true, false, false]],
  [Always, [true, true, false, false]],
  [Never, [false, false, false, false]],
  [PositiveOnly, [true, false, false, false]],
  [NegativeOnly, [false, true, false, false]],
])('with the rule %s, the recommendations true, false, undefined and null are visible: %j', (rule, expected) =>
  expect([true, false, undefined, null].map((answer) => isRecommendationShown(answer, rule))).toEqual(expected),
);

test('the buttons for voting appear only if both handlers are set', async () => {
  const [helpful, notHelpful] = [jest.fn(), jest.fn()];
  const { rerender } = await render(<ReviewItem title="Nice" feedback={{ positive: 1 }} onHelpful={helpful} />);
  expect(screen.getByText('One person found this helpful')).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
  await rerender(<ReviewItem title="Nice" onHelpful={helpful} onNotHelpful={notHelpful} />);
  await fireEvent.press(screen.getByRole('button', { name: 'Not Helpful' }));
  expect(notHelpful).toHaveBeenCalledWith(expect.objectContaining({ title: 'Nice' }));
  expect(helpful).not.toHaveBeenCalled();
});

describe('stores', () => {
  // 5 March 2027 is a Friday, which is `dayOfWeek` 5.
  test.each([
    ['9:30 AM', '9 PM', '2027-03-05T09:29:59', 'Closed'],
    ['9:30 AM', '9 PM', '2027-03-05T09:30:00', 'Open'],
    ['9:30 AM', '9 PM', '2027-03-05T21:00:59', 'Open'],
    ['9:30 AM', '9 PM', '2027-03-05T21:01:00', 'Closed'],
    ['12 PM', '12 AM', '2027-03-05T12:30:00', 'Open'],
    ['12 PM', '12 AM', '2027-03-05T11:00:00', 'Closed'],
    ['10:00', '18:30', '2027-03-05T18:15:00', 'Open'],
    ['6 PM', '2 AM', '2027-03-06T01:30:00', 'Open'],
  ])('with opening hours from %s to %s, at %s, a store is shown as "%s"', (open, close, now, state) =>
    expect(formatHours([{ dayOfWeek: 5, open, close }], new Date(now), '3')).toBe(`${state} | Closes ${close}`),
  );

  test('a day without opening hours has no text', () => {
    const friday = { dayOfWeek: 5, open: '9 AM', close: '5 PM' };
    expect(formatHours([friday], new Date('2027-03-07T12:00:00'))).toBe('');
    expect(formatHours([friday], new Date('2027-03-05T12:00:00'), '2')).toBe('Open until 5 PM');
  });

  test.each([
    [1, DistanceUnit.Mile, 'full', '1 mile'],
    [0, DistanceUnit.Kilometer, 'full', '0 kilometers'],
    [2.5, DistanceUnit.Mile, undefined, '2.5 mi'],
  ])('a distance of %d %s with the format %s is shown as "%s"', (value, unit, format, text) =>
    expect(formatDistance({ value, unit }, format)).toBe(text),
  );

  test('a layout without its required props warns developers, and omits the affected parts', async () => {
    const warned = jest.spyOn(console, 'warn').mockImplementation();
    const store = { locationName: 'Market Street', address: { address1: '815', city: 'Austin' }, hours: [] };
    const { rerender } = await render(<LocationItem {...store} format="12" />);
    expect(screen.queryByText('Market Street')).toBeNull();
    await rerender(<LocationItem {...store} format="4" buttonTitle="Choose" />);
    expect(screen.getByText('Market Street')).toBeTruthy();
    expect(warned.mock.calls.flat()).toEqual([
      'onPhoneButtonPress is required for this format',
      'onButtonPress must be specified to display bottom button',
    ]);
    warned.mockRestore();
  });
});

describe('horizontal scrolling', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('reaches the target with a slow start and a slow end', async () => {
    const element = { scrollLeft: 100 };
    const scrolling = animatedScrollTo(element, 200, 400);
    const positions = [100, 100, 100].map((time) => {
      jest.advanceTimersByTime(time);
      return element.scrollLeft;
    });
    jest.advanceTimersByTime(200);
    await scrolling;
    expect(element.scrollLeft).toBe(200);
    expect(positions[0]).toBeLessThan(125);
    expect(positions[2]).toBeGreaterThan(175);
  });

  test('stops if something else scrolls the element', async () => {
    const element = { scrollLeft: 0 };
    const scrolling = animatedScrollTo(element, 200, 400);
    jest.advanceTimersByTime(100);
    element.scrollLeft = 7;
    jest.advanceTimersByTime(400);
    await scrolling;
    expect(element.scrollLeft).toBe(7);
  });

  test('jumps if the duration is 0, and rejects if it is negative', async () => {
    const element = { scrollLeft: 0 };
    await animatedScrollTo(element, 12.5, 0.4);
    expect(element.scrollLeft).toBe(13);
    await expect(animatedScrollTo(element, 50, -0.6)).rejects.toThrow('bad duration');
    expect(element.scrollLeft).toBe(13);
  });
});
