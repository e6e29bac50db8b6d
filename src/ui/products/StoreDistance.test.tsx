import { act, render, screen } from '@testing-library/react-native';
import * as nearby from '@/commerce/stores/nearby';
import { StoreDistance, useStoreDistance } from '.';

const Distance = (store: { latitude?: number; longitude?: number }) => (
  <StoreDistance kilometres={useStoreDistance(store)} />
);

test('the distance belongs to the current store, even if the distance of another store arrives later', async () => {
  const answers: ((kilometres: string) => void)[] = [];
  jest
    .spyOn(nearby, 'getStoreDistanceFromCurrentLocation')
    .mockImplementation(() => new Promise((resolve) => void answers.push(resolve)));
  const { rerender } = await render(<Distance latitude={1} longitude={1} />);
  await rerender(<Distance latitude={2} longitude={2} />);
  expect(screen.toJSON()).toBeNull();
  await act(async () => answers[1]?.('10'));
  await act(async () => answers[0]?.('99'));
  // The American edition shows miles.
  expect(screen.getByText('6.21 mi')).toBeVisible();
  await rerender(<Distance />);
  await act(async () => answers[2]?.(''));
  expect(screen.toJSON()).toBeNull();
});
