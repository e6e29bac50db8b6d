import { fireEvent, render, screen } from '@testing-library/react-native';
import { env, setEnvironment } from '@/env';
import { Text } from '@/platform/ui';
import { ApiRequestStatus } from '@/store';
import { Checkbox, ErrorLabel, Loadable, withRegion } from '.';

const originalEnv = env;
afterEach(() => setEnvironment(originalEnv));

test('an error without a message of its own shows a general message', async () => {
  const { rerender } = await render(<ErrorLabel error={{ uiMessage: 'Promo has expired.' }} />);
  expect(screen.getByText('Promo has expired.')).toBeTruthy();
  await rerender(<ErrorLabel error={{}} />);
  expect(screen.getByText(/^Unexpected error/)).toBeTruthy();
  await rerender(<ErrorLabel />);
  expect(screen.toJSON()).toBeNull();
});

test('content that fails to load can be requested again, and earlier content stays visible', async () => {
  const retry = jest.fn();
  const page = (status: ApiRequestStatus, isReady?: boolean) => (
    <Loadable request={{ status, error: { uiMessage: 'No connection' } }} hasContent={isReady} onRetry={retry}>
      <Text>Content</Text>
    </Loadable>
  );
  const { Error: failed, Pending, Success } = ApiRequestStatus;
  const { rerender } = await render(page(Pending));
  expect(screen.getByRole('progressbar', { name: 'Loading' })).toBeTruthy();
  await rerender(page(failed));
  expect(screen.getByText('No connection')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'try again' }));
  expect(retry).toHaveBeenCalledTimes(1);
  for (const element of [page(Success), page(Pending, true), page(failed, true)]) {
    await rerender(element);
    expect(screen.getByText('Content')).toBeTruthy();
  }
});

test('a disabled checkbox keeps its value and is announced as disabled', async () => {
  const select = jest.fn();
  await render(<Checkbox disabled isSelected label="Save this card" onDebouncedSelect={select} />);
  const box = screen.getByRole('checkbox', { name: 'Save this card' });
  await fireEvent.press(box);
  expect([box, select.mock.calls]).toEqual([expect.anything(), []]);
  expect(box).toBeDisabled();
  expect(box).toBeChecked();
});

const createBagLoader = (name: string) => () => (props: { title: string }) => <Text>{`${name} ${props.title}`}</Text>;
const RegionalBag = withRegion(createBagLoader('Americas'), createBagLoader('Europe'), createBagLoader('India'));

test.each([
  ['vka', 'Americas bag'],
  ['vke', 'Europe bag'],
  ['merak', 'India bag'],
] as const)('withRegion draws the component of the edition %s', async (regionCode, text) => {
  setEnvironment({ ...originalEnv, app: { ...originalEnv.app, regionCode } });
  await render(<RegionalBag title="bag" />);
  expect(screen.getByText(text)).toBeTruthy();
});
