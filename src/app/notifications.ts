import { ignore } from '@/core/ignore';
import { device } from '@/platform/device';
import { badge, notifications } from '@/platform/notifications';

export function registerPushNotification() {
  notifications.configure({
    permissions: { alert: true, badge: true, sound: true },
    requestPermissions: false,
    popInitialNotification: true,
    onNotification(notification) {
      if (device.os === 'ios')
        badge
          .get()
          .then((count) => badge.set(count + 1))
          .catch(ignore);
      notification.finish('noData');
    },
  });
}

export const pushNotifications = {
  register: registerPushNotification,
  send: (title: string, message: string) => notifications.post({ title, message }),
  schedule: (message: string, date: Date, id: string) =>
    notifications.schedule({ message, date, id, userInfo: { id } }),
  reset: () => (device.os === 'android' ? notifications.cancelAll() : notifications.removeDelivered()),
  resetBadge() {
    // The app shows the number of notifications on its icon only on iPhones.
    if (device.os === 'ios') badge.set(-1).catch(ignore);
  },
};
