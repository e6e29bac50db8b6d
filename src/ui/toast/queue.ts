import { ignore } from '@/core/ignore';
import { navDismissOverlay, navShowOverlay } from '@/core/navigation';

export type ToastType = 'neutral' | 'negative';
type Toast = { message?: string; type?: ToastType; isLow?: boolean };

/** One toast at a time, each for its full time, whatever screens come and go. */
export class NotificationQueue {
  static instance?: NotificationQueue;
  static getInstance() {
    NotificationQueue.instance ??= new NotificationQueue();
    return NotificationQueue.instance;
  }

  notifications: Toast[] = [];
  notificationShowing = false;
  #shown?: { message: string; id: Promise<string> };

  enqueue(toast: Toast) {
    this.notifications.push(toast);
    if (!this.notificationShowing) this.startQueue();
  }

  startQueue = () => this.dequeue();

  dequeue() {
    const next = this.notifications.shift();
    if (next?.message && next.type) this.showToast(next.message, next.type, next.isLow);
    else if (next) this.dequeue();
  }

  showToast(message: string, type: ToastType, isLow?: boolean) {
    this.notificationShowing = true;
    const passProps = { message, type, isLow, onEnd: this._onEnd, resetNotifications: this.resetQueue };
    const id = navShowOverlay('ToastNotificationOverlay', passProps);
    this.#shown = { message, id };
    // A toast that could not be shown must not hold up those behind it.
    id.catch(this._onEnd);
  }

  _onEnd = () => {
    this.notificationShowing = false;
    this.#shown = undefined;
    this.dequeue();
  };

  resetQueue = () => {
    this.notifications = [];
  };

  async withdraw(messages: string[]) {
    this.notifications = this.notifications.filter(({ message = '' }) => !messages.includes(message));
    const shown = this.#shown;
    if (!shown || !messages.includes(shown.message)) return;
    await shown.id.then(navDismissOverlay).catch(ignore);
    // It may have been tapped away at the same time.
    if (this.#shown === shown) this._onEnd();
  }

  isEmpty = () => this.notifications.length === 0;
}

/** Tells the person something in passing. "negative" is for what went wrong. A low one leaves the header free. */
export function ToastNotification(message?: string, type: ToastType = 'neutral', isLow?: boolean): void {
  NotificationQueue.getInstance().enqueue({ message, type, isLow });
}

/** Takes back what belongs to a screen that the person has left. */
export function withdrawToasts(messages: string[]): void {
  void NotificationQueue.getInstance().withdraw(messages);
}
