import { uuid4 } from '@/platform/crypto';
import { stage } from '@/platform/stage';
import type { AppNotification, Badge, NotificationSettings, Notifications } from './core';

export type * from './core';

type NotificationContent = Partial<Omit<AppNotification, 'finish'>>;

let onNotification: NotificationSettings['onNotification'] | undefined;
let scheduledNotifications: NotificationContent[] = [];
let badgeCount = 0;

stage.listen<NotificationContent>('notifications', 'notification', (content) =>
  onNotification?.({
    id: uuid4(),
    userInfo: {},
    ...content,
    finish: (result) => stage.record('notifications', 'finish', [result]),
  }),
);
const deliverNotification = (content: NotificationContent) => stage.emit('notifications', 'notification', content);

/**
 * Browsers receive no push notifications. Notifications that the app schedules arrive when a developer triggers them on
 * the stage.
 */
export const notifications: Notifications = {
  configure(settings) {
    stage.record('notifications', 'configure', [settings]);
    onNotification = settings.onNotification;
  },
  async post(notification) {
    const id = await stage.answer('notifications', 'post', [notification], uuid4());
    deliverNotification({ ...notification, id });
    return id;
  },
  async schedule(notification) {
    const { message, id, userInfo } = notification;
    await stage.answer('notifications', 'schedule', [notification], undefined);
    scheduledNotifications = [...scheduledNotifications.filter((each) => each.id !== id), { message, id, userInfo }];
    return id;
  },
  async cancelAll() {
    await stage.answer('notifications', 'cancelAll', [], undefined);
    scheduledNotifications = [];
  },
  removeDelivered: () => stage.answer('notifications', 'removeDelivered', [], undefined),
};

export const badge: Badge = {
  get: () => stage.answer('badge', 'get', [], badgeCount),
  async set(next) {
    await stage.answer('badge', 'set', [next], undefined);
    badgeCount = Math.max(0, next);
  },
};

stage.addButton('notifications', 'One arrives', () =>
  deliverNotification({ title: 'Your order is on its way', message: 'It arrives tomorrow.' }),
);
stage.addButton('notifications', 'The scheduled ones are due', () => {
  const due = scheduledNotifications;
  scheduledNotifications = [];
  due.forEach(deliverNotification);
});
stage.onReset(() => {
  scheduledNotifications = [];
  badgeCount = 0;
});
