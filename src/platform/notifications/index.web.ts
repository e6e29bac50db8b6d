import { uuid4 } from '@/platform/crypto';
import { stage } from '@/platform/stage';
import type { AppNotification, Badge, NotificationSettings, Notifications } from './core';

export type * from './core';

type Content = Partial<Omit<AppNotification, 'finish'>>;

let onNotification: NotificationSettings['onNotification'] | undefined;
let scheduled: Content[] = [];
let count = 0;

stage.listen<Content>('notifications', 'notification', (content) =>
  onNotification?.({
    id: uuid4(),
    userInfo: {},
    ...content,
    finish: (result) => stage.record('notifications', 'finish', [result]),
  }),
);
const arrive = (content: Content) => stage.emit('notifications', 'notification', content);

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
    arrive({ ...notification, id });
    return id;
  },
  async schedule(notification) {
    const { message, id, userInfo } = notification;
    await stage.answer('notifications', 'schedule', [notification], undefined);
    scheduled = [...scheduled.filter((each) => each.id !== id), { message, id, userInfo }];
    return id;
  },
  async cancelAll() {
    await stage.answer('notifications', 'cancelAll', [], undefined);
    scheduled = [];
  },
  removeDelivered: () => stage.answer('notifications', 'removeDelivered', [], undefined),
};

export const badge: Badge = {
  get: () => stage.answer('badge', 'get', [], count),
  async set(next) {
    await stage.answer('badge', 'set', [next], undefined);
    count = Math.max(0, next);
  },
};

stage.addButton('notifications', 'One arrives', () =>
  arrive({ title: 'Your order is on its way', message: 'It arrives tomorrow.' }),
);
stage.addButton('notifications', 'The scheduled ones are due', () => {
  const due = scheduled;
  scheduled = [];
  due.forEach(arrive);
});
stage.onReset(() => {
  scheduled = [];
  count = 0;
});
