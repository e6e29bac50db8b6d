import {
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  cancelAllScheduledNotificationsAsync,
  dismissAllNotificationsAsync,
  getBadgeCountAsync,
  getLastNotificationResponse,
  type Notification,
  SchedulableTriggerInputTypes,
  scheduleNotificationAsync,
  setBadgeCountAsync,
  setNotificationHandler,
} from 'expo-notifications';
import type { Subscription } from '@/platform/events';
import type { Badge, NotificationSettings, Notifications } from './core';

export type * from './core';

let subs: Subscription[] = [];
// The ids of all notifications that were passed to the handler. The phone reports each notification twice: when it
// arrives, and when the shopper opens it.
const handledNotificationIds = new Set<string>();

function callHandler({ request }: Notification, onNotification: NotificationSettings['onNotification']): void {
  const { identifier, content } = request;
  if (handledNotificationIds.has(identifier)) return;
  handledNotificationIds.add(identifier);
  onNotification({
    id: identifier,
    title: content.title ?? undefined,
    message: content.body ?? undefined,
    userInfo: content.data ?? {},
    // Does nothing, because the package informs the phone itself.
    finish: () => {},
  });
}

export const notifications: Notifications = {
  configure({ permissions, popInitialNotification, onNotification }) {
    setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: permissions.alert,
        shouldShowList: permissions.alert,
        shouldPlaySound: permissions.sound,
        // Notifications must not change the number on the app's icon, because the app sets it with `badge.set`.
        shouldSetBadge: false,
      }),
    });
    for (const sub of subs) sub.remove();
    subs = [
      addNotificationReceivedListener((notification) => callHandler(notification, onNotification)),
      addNotificationResponseReceivedListener(({ notification }) => callHandler(notification, onNotification)),
    ];
    const first = popInitialNotification && getLastNotificationResponse();
    if (first) callHandler(first.notification, onNotification);
  },
  post: ({ title, message }) => scheduleNotificationAsync({ content: { title, body: message }, trigger: null }),
  schedule: ({ message, date, id, userInfo }) =>
    scheduleNotificationAsync({
      identifier: id,
      content: { body: message, data: userInfo },
      trigger: { type: SchedulableTriggerInputTypes.DATE, date },
    }),
  cancelAll: () => cancelAllScheduledNotificationsAsync(),
  removeDelivered: () => dismissAllNotificationsAsync(),
};

export const badge: Badge = {
  get: () => getBadgeCountAsync(),
  async set(count) {
    await setBadgeCountAsync(Math.max(0, count));
  },
};
