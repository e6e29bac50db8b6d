export { NotificationQueue, ToastNotification } from './queue';
