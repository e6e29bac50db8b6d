export { NotificationQueue, ToastNotification, type ToastType } from './queue';
