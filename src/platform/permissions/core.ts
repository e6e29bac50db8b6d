export type PermissionKind = 'camera' | 'tracking' | 'notifications';

/** After "denied", the app can ask again. After "blocked", the shopper must change the phone's settings. */
export type PermissionStatus = 'unavailable' | 'denied' | 'limited' | 'granted' | 'blocked';

export type Permissions = {
  /** Resolves to the current status without opening the permission dialog. */
  check(kind: PermissionKind): Promise<PermissionStatus>;
  request(kind: PermissionKind): Promise<PermissionStatus>;
};
