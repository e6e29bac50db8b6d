import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { NavigationHost, navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { Text } from '@/platform/ui';
import { NotificationQueue, ToastNotification, withdrawToasts } from '.';
import { ToastNotificationOverlay } from './ToastNotificationOverlay';

navigation.register('ToastNotificationOverlay', () => ({ component: ToastNotificationOverlay }));
navigation.register('BagScreen', () => ({ component: () => <Text>Bag</Text> }));

const advanceTime = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const getVisibleToasts = () => screen.queryAllByRole('alert').map(({ props }) => props.children);

beforeEach(async () => {
  jest.useFakeTimers();
  await render(<NavigationHost />);
  void navigation.setRoot({ stack: { children: [{ component: { name: 'BagScreen' } }] } });
  await advanceTime(10);
});
afterEach(async () => {
  NotificationQueue.getInstance().resetQueue();
  await advanceTime(10_000);
  jest.useRealTimers();
});

test('toasts appear one after the other, and disappear when tapped or after some time', async () => {
  for (const message of ['One', '', 'Two', 'Three']) ToastNotification(message);
  await advanceTime(100);
  expect(getVisibleToasts()).toEqual(['One']);
  await fireEvent.press(screen.getByRole('alert'));
  await advanceTime(100);
  expect(getVisibleToasts()).toEqual(['Two']);
  await advanceTime(10_000);
  await advanceTime(10_000);
  expect(getVisibleToasts()).toEqual([]);
  expect(NotificationQueue.getInstance().notificationShowing).toBe(false);
  // Screen readers announce each toast.
  expect(stage.calls('device', 'announce').map(({ args }) => args[0])).toEqual(['One', 'Two', 'Three']);
});

test('the toasts of a closed screen are removed, whether they are visible or still waiting', async () => {
  for (const message of ['One', 'Two', 'Three']) ToastNotification(message);
  await advanceTime(100);
  withdrawToasts(['One', 'Two']);
  await advanceTime(100);
  expect(getVisibleToasts()).toEqual(['Three']);
  withdrawToasts(['One']);
  await advanceTime(100);
  expect(getVisibleToasts()).toEqual(['Three']);
  await advanceTime(10_000);
  expect(NotificationQueue.getInstance().notificationShowing).toBe(false);
});

test('a toast that cannot be shown or removed does not block the next one', async () => {
  const showOverlay = jest.spyOn(navigation, 'showOverlay').mockRejectedValueOnce(new Error('No root'));
  const dismissOverlay = jest.spyOn(navigation, 'dismissOverlay').mockRejectedValueOnce(new Error('Gone already'));
  for (const message of ['One', 'Two', 'Three']) ToastNotification(message, 'negative');
  await advanceTime(100);
  expect(getVisibleToasts()).toEqual(['Two']);
  await fireEvent.press(screen.getByRole('alert'));
  await advanceTime(100);
  expect(getVisibleToasts()).toContain('Three');
  showOverlay.mockRestore();
  dismissOverlay.mockRestore();
});
