import { navShowOverlay } from '@/core/navigation';

export type ToastType = 'neutral' | 'negative';
type Toast = { message?: string; type?: ToastType };

/** One toast at a time, each for its full time, whatever screens come and go. */
export class NotificationQueue {
  static instance?: NotificationQueue;
  static getInstance() {
    NotificationQueue.instance ??= new NotificationQueue();
    return NotificationQueue.instance;
  }

  notifications: Toast[] = [];
  notificationShowing = false;

  enqueue(toast: Toast) {
    this.notifications.push(toast);
    if (!this.notificationShowing) this.startQueue();
  }

  startQueue = () => this.dequeue();

  dequeue() {
    const next = this.notifications.shift();
    if (next?.message && next.type) this.showToast(next.message, next.type);
    else if (next) this.dequeue();
  }

  showToast(message: string, type: ToastType) {
    this.notificationShowing = true;
    const passProps = { message, type, onEnd: this._onEnd, resetNotifications: this.resetQueue };
    // A toast that could not be shown must not hold up those behind it.
    navShowOverlay('ToastNotificationOverlay', passProps).catch(this._onEnd);
  }

  _onEnd = () => {
    this.notificationShowing = false;
    this.dequeue();
  };

  resetQueue = () => {
    this.notifications = [];
  };

  isEmpty = () => this.notifications.length === 0;
}

/** Tells the person something in passing. "negative" is for what went wrong. */
export function ToastNotification(message?: string, type: ToastType = 'neutral'): void {
  NotificationQueue.getInstance().enqueue({ message, type });
}
