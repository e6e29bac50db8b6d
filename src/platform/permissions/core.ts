export type PermissionKind = 'camera' | 'tracking' | 'notifications';

/** "denied" may still be asked for; after "blocked" only the phone's settings help. */
export type Status = 'unavailable' | 'denied' | 'limited' | 'granted' | 'blocked';

export type Permissions = {
  /** Never asks. */
  check(kind: PermissionKind): Promise<Status>;
  request(kind: PermissionKind): Promise<Status>;
};
