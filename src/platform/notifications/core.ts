export type AppNotification = {
  id: string;
  title?: string;
  message?: string;
  userInfo: Record<string, unknown>;
  /** Informs the phone that the handler has finished and has loaded no data. */
  finish(result: 'noData'): void;
};

export type NotificationSettings = {
  permissions: { alert: boolean; badge: boolean; sound: boolean };
  /** Always false, because the app asks for the permission with `permissions.request`. */
  requestPermissions: false;
  /** If true, the handler also gets the notification that opened the app. */
  popInitialNotification: boolean;
  onNotification: (notification: AppNotification) => void;
};

export type ScheduledNotification = { message: string; date: Date; id: string; userInfo: Record<string, unknown> };

export type Notifications = {
  /** A second call replaces the handler. */
  configure(settings: NotificationSettings): void;
  /** `post` and `schedule` resolve to the id of the notification. */
  post(notification: { title: string; message: string }): Promise<string>;
  schedule(notification: ScheduledNotification): Promise<string>;
  cancelAll(): Promise<void>;
  removeDelivered(): Promise<void>;
};

export type Badge = {
  get(): Promise<number>;
  /** A count below 1 removes the badge. */
  set(count: number): Promise<void>;
};
