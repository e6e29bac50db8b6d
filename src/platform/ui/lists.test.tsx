import { render } from '@testing-library/react-native';
import { FlatList, ScrollView, Text } from '.';
import { InFrontContext } from './inFront';

// The list still has running timers when the test ends, so the test uses fake ones.
beforeEach(() => jest.useFakeTimers());

test('the viewability handler of a list can change', async () => {
  const list = (handler: () => void) => (
    <FlatList data={['one']} renderItem={({ item }) => <Text>{item}</Text>} onViewableItemsChanged={handler} />
  );
  const view = await render(list(() => {}));
  await expect(view.rerender(list(() => {}))).resolves.not.toThrow();
  expect(view.getByText('one')).toBeTruthy();
});

test('a tap on the status bar of an iPhone scrolls only the front screen, and none of its parts', async () => {
  const page = (isInFront: boolean) => (
    <InFrontContext value={isInFront}>
      <ScrollView testID="page" />
      <ScrollView horizontal testID="row" />
      <FlatList testID="list" data={[]} renderItem={() => null} />
      <FlatList testID="part" scrollEnabled={false} data={[]} renderItem={() => null} />
    </InFrontContext>
  );
  const view = await render(page(true));
  const permissions = () => ['page', 'row', 'list', 'part'].map((id) => view.getByTestId(id).props.scrollsToTop);
  expect(permissions()).toEqual([true, false, true, false]);
  await view.rerender(page(false));
  expect(permissions()).toEqual([false, false, false, false]);
});
