export type AppNotification = {
  id: string;
  title?: string;
  message?: string;
  userInfo: Record<string, unknown>;
  /** Tells the phone that the handler is done, and that it loaded nothing. */
  finish(result: 'noData'): void;
};

export type NotificationSettings = {
  permissions: { alert: boolean; badge: boolean; sound: boolean };
  /** The permission is asked for elsewhere. */
  requestPermissions: false;
  /** Whether the notification that opened the app goes to the handler too. */
  popInitialNotification: boolean;
  onNotification: (notification: AppNotification) => void;
};

export type ScheduledNotification = { message: string; date: Date; id: string; userInfo: Record<string, unknown> };

export type Notifications = {
  /** Once more replaces the handler. */
  configure(settings: NotificationSettings): void;
  /** Both give the notification's id. */
  post(notification: { title: string; message: string }): Promise<string>;
  schedule(notification: ScheduledNotification): Promise<string>;
  cancelAll(): Promise<void>;
  removeDelivered(): Promise<void>;
};

export type Badge = {
  get(): Promise<number>;
  /** Below 1 there is none. */
  set(count: number): Promise<void>;
};
