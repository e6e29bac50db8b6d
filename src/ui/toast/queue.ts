import { ignore } from '@/core/ignore';
import { navDismissOverlay, navShowOverlay } from '@/core/navigation';

export type ToastType = 'neutral' | 'negative';
type Toast = { message?: string; type?: ToastType; isBackButtonFree?: boolean };

/** Shows one toast at a time, each for its full time, even if the screen changes. */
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
    if (next?.message && next.type) this.showToast(next.message, next.type, next.isBackButtonFree);
    else if (next) this.dequeue();
  }

  showToast(message: string, type: ToastType, isBackButtonFree?: boolean) {
    this.notificationShowing = true;
    const passProps = { message, type, isBackButtonFree, onEnd: this._onEnd, resetNotifications: this.resetQueue };
    const id = navShowOverlay('ToastNotificationOverlay', passProps);
    this.#shown = { message, id };
    // A toast that cannot be shown must not block the next ones.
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
    const visibleToast = this.#shown;
    if (!visibleToast || !messages.includes(visibleToast.message)) return;
    await visibleToast.id.then(navDismissOverlay).catch(ignore);
    // If the shopper has closed the toast in the meantime, the next toast is already visible.
    if (this.#shown === visibleToast) this._onEnd();
  }

  isEmpty = () => this.notifications.length === 0;
}

/**
 * Shows a short message over the header. The type "negative" is for errors. With `isBackButtonFree`, the message does
 * not cover the header's left button.
 */
export function ToastNotification(message?: string, type: ToastType = 'neutral', isBackButtonFree?: boolean): void {
  NotificationQueue.getInstance().enqueue({ message, type, isBackButtonFree });
}

/** Removes the toasts with these messages, because the shopper has left their screen. */
export function withdrawToasts(messages: string[]): void {
  void NotificationQueue.getInstance().withdraw(messages);
}
