export type PermissionKind = 'camera' | 'tracking' | 'notifications';

/** After "denied", the app may ask again. After "blocked", only the phone's settings help. */
export type Status = 'unavailable' | 'denied' | 'limited' | 'granted' | 'blocked';

export type Permissions = {
  /** Resolves to the current status and never asks the person. */
  check(kind: PermissionKind): Promise<Status>;
  request(kind: PermissionKind): Promise<Status>;
};
