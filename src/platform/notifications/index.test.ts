import type { AppNotification, NotificationSettings } from '@/platform/notifications';
import { notifications as inBrowser } from '@/platform/notifications';
import { stage } from '@/platform/stage';
import { notifications as ofPhone } from './index';

type NotificationResponse = {
  notification: { request: { identifier: string; content: { title: string; body: string } } };
};

const mockPhone = {
  received: new Set<(notification: NotificationResponse['notification']) => void>(),
  opened: new Set<(response: NotificationResponse) => void>(),
  first: undefined as NotificationResponse | undefined,
};

jest.mock('expo-notifications', () => {
  const listen = (listeners: () => Set<unknown>) => (listener: unknown) => {
    listeners().add(listener);
    return { remove: () => listeners().delete(listener) };
  };
  return {
    setNotificationHandler: () => {},
    addNotificationReceivedListener: listen(() => mockPhone.received),
    addNotificationResponseReceivedListener: listen(() => mockPhone.opened),
    getLastNotificationResponse: () => mockPhone.first,
  };
});

const responseOf = (identifier: string): NotificationResponse => ({
  notification: { request: { identifier, content: { title: identifier, body: '' } } },
});
const createSettings = (onNotification: (notification: AppNotification) => void): NotificationSettings => ({
  permissions: { alert: true, badge: true, sound: true },
  requestPermissions: false,
  popInitialNotification: true,
  onNotification,
});

test('on a phone, the newest handler gets each notification only once, including the one that opened the app', () => {
  mockPhone.first = responseOf('start');
  const before: string[] = [];
  const after: string[] = [];
  ofPhone.configure(createSettings(({ id }) => before.push(id)));
  ofPhone.configure(createSettings(({ id }) => after.push(id)));
  for (const handle of mockPhone.received) handle(responseOf('sale').notification);
  for (const handle of mockPhone.opened) handle(responseOf('sale'));
  expect(before).toEqual(['start']);
  expect(after).toEqual(['sale']);
});

test('in the browser, a scheduled notification arrives when the stage triggers it, unless it was cancelled', async () => {
  const notifications: AppNotification[] = [];
  inBrowser.configure(createSettings((notification) => notifications.push(notification)));
  const due = stage.buttons().find(({ label }) => label === 'The scheduled ones are due');
  const later = { message: 'Your bag waits', date: new Date(), id: '7', userInfo: { id: '7' } };
  await inBrowser.schedule(later);
  await inBrowser.cancelAll();
  due?.run();
  expect(notifications).toEqual([]);
  await inBrowser.schedule(later);
  due?.run();
  due?.run();
  expect(notifications).toEqual([expect.objectContaining({ id: '7', message: 'Your bag waits' })]);
});
