import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { stage } from '@/platform/stage';
import { Text } from '@/platform/ui';
import { SwipeableRow } from '.';

const createScrollEvent = (x: number) => ({ nativeEvent: { contentOffset: { x, y: 0 } } });

async function renderRow(props: { isSwiped?: boolean; disabled?: boolean } = {}) {
  const [onSwipe, onDelete] = [jest.fn(), jest.fn()];
  await render(
    <SwipeableRow isSwiped={false} {...props} onSwipe={onSwipe} onDelete={onDelete}>
      <Text>Shirt</Text>
    </SwipeableRow>,
  );
  // Only the scroll view around the content handles drag events, so the test looks for it.
  let dragged = screen.getByText('Shirt');
  while (dragged.type !== 'RCTScrollView' && dragged.parent) dragged = dragged.parent;
  return { onSwipe, onDelete, dragged };
}

test.each([
  [false, 64, 0],
  [false, 65, 1],
  [true, 65, 0],
  [true, -64, 0],
  [true, -65, 1],
])(
  'on an iPhone, `onSwipe` is called after a swipe of more than 64 points: isSwiped %s, released at %i',
  async (isSwiped, offset, swipes) => {
    stage.emit('device', 'change', { os: 'ios' });
    const { onSwipe, dragged } = await renderRow({ isSwiped });
    await fireEvent(dragged, 'scrollEndDrag', createScrollEvent(offset));
    expect(onSwipe).toHaveBeenCalledTimes(swipes);
  },
);

test.each([
  [0, 10, 102],
  [102, 90, 0],
])('on Android a row that is dragged from %i to %i scrolls on to %i', async (from, to, rest) => {
  stage.emit('device', 'change', { os: 'android' });
  const scrollTo = jest.spyOn(ScrollView.prototype as { scrollTo: (target: object) => void }, 'scrollTo');
  const { onSwipe, dragged } = await renderRow();
  await fireEvent(dragged, 'scrollBeginDrag', createScrollEvent(from));
  await fireEvent(dragged, 'scrollEndDrag', createScrollEvent(to));
  expect(scrollTo).toHaveBeenCalledWith({ x: rest, animated: true });
  expect(onSwipe).not.toHaveBeenCalled();
});

test('the row hides its delete button again after a press on it, because the shopper may cancel the deletion', async () => {
  stage.emit('device', 'change', { os: 'android' });
  const scrollTo = jest.spyOn(ScrollView.prototype as { scrollTo: (target: object) => void }, 'scrollTo');
  const { onDelete } = await renderRow();
  let answer = () => {};
  onDelete.mockReturnValue(
    new Promise<void>((resolve) => {
      answer = resolve;
    }),
  );
  scrollTo.mockClear();
  await fireEvent.press(screen.getByRole('button', { name: 'REMOVE' }));
  expect(scrollTo).not.toHaveBeenCalled();
  await act(async () => answer());
  expect(scrollTo).toHaveBeenCalledWith({ x: 0, animated: true });
});

test('a disabled row has no delete button', async () => {
  const { onDelete } = await renderRow();
  await fireEvent.press(screen.getByRole('button', { name: 'REMOVE' }));
  expect(onDelete).toHaveBeenCalled();
  await renderRow({ disabled: true });
  expect(screen.queryByRole('button')).toBeNull();
});
