import { device } from '@/platform/device';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import type { PermissionKind, PermissionStatus, Permissions } from './core';

export type * from './core';

const dialogTitles: Record<PermissionKind, string> = {
  camera: 'May the app use the camera?',
  tracking: 'May the app follow what you do in other apps?',
  notifications: 'May the app send you notifications?',
};
const permissionKinds = Object.keys(dialogTitles) as PermissionKind[];
const statuses: PermissionStatus[] = ['denied', 'granted', 'blocked'];

const storageKeyOf = (kind: PermissionKind) => `permission:${kind}`;

async function getSavedStatus(kind: PermissionKind): Promise<PermissionStatus> {
  const hasQuestion = kind !== 'tracking' || (device.os === 'ios' && Number.parseInt(device.osVersion, 10) >= 14);
  if (!stage.isOn || !hasQuestion) return 'unavailable';
  return ((await keyValueStore.get(storageKeyOf(kind))) as PermissionStatus | null) ?? 'denied';
}

const check = async (kind: PermissionKind): Promise<PermissionStatus> =>
  stage.answer('permissions', 'check', [kind], await getSavedStatus(kind));

export const permissions: Permissions = {
  check,
  async request(kind) {
    const before = await check(kind);
    // Like a phone, opens the permission dialog only if the status is "denied".
    if (before !== 'denied') return stage.answer('permissions', 'request', [kind], before);
    const answer = await stage.ask<PermissionStatus>({
      kind: 'permissions',
      op: 'request',
      args: [kind],
      title: dialogTitles[kind],
      choices: [
        { label: 'Allow', answer: 'granted' },
        { label: 'Not now', answer: 'denied' },
        { label: 'Never', answer: 'blocked' },
      ],
      fallback: 'granted',
    });
    await keyValueStore.set(storageKeyOf(kind), answer);
    return answer;
  },
};

for (const kind of permissionKinds) {
  const startStatus = stage.start[kind];
  if (startStatus) keyValueStore.set(storageKeyOf(kind), startStatus);
  for (const status of statuses)
    stage.addButton('permissions', `${kind}: ${status}`, () => void keyValueStore.set(storageKeyOf(kind), status));
}
stage.onReset(() => {
  for (const kind of permissionKinds) keyValueStore.remove(storageKeyOf(kind));
});
