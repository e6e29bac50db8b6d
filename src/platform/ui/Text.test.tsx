import { render } from '@testing-library/react-native';
import { stage } from '@/platform/stage';
import { InFrontContext } from './inFront';
import { Text } from './Text';

const getAnnouncements = () => stage.calls('device', 'announce').map(({ args }) => args[0]);

test('alerts are announced when they appear and other live texts when they change, but not on a covered screen', async () => {
  stage.reset();
  const page = (error: string, count: number, isInFront = true) => (
    <InFrontContext value={isInFront}>
      <Text role="alert">{error}</Text>
      <Text aria-live="polite">{count} found</Text>
      <Text>{count}</Text>
    </InFrontContext>
  );
  const { rerender } = await render(page('Wrong password', 1));
  await rerender(page('', 2));
  expect(getAnnouncements()).toEqual(['Wrong password', '2 found']);
  await rerender(page('Sold out', 3, false));
  await rerender(page('Sold out', 3));
  expect(getAnnouncements()).toEqual(['Wrong password', '2 found']);
});
