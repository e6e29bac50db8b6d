import { render } from '@testing-library/react-native';
import { FlatList, Text } from '.';

// The list goes on working after the test has seen enough.
beforeEach(() => jest.useFakeTimers());

test('a list takes another viewability handler while it lives', async () => {
  const list = (handler: () => void) => (
    <FlatList data={['one']} renderItem={({ item }) => <Text>{item}</Text>} onViewableItemsChanged={handler} />
  );
  const view = await render(list(() => {}));
  await expect(view.rerender(list(() => {}))).resolves.not.toThrow();
  expect(view.getByText('one')).toBeTruthy();
});
