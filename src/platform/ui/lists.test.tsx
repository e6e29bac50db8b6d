import { render } from '@testing-library/react-native';
import { FlatList, Text } from '.';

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
