export { NotificationQueue, ToastNotification, withdrawToasts } from './queue';
