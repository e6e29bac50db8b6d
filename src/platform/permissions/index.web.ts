import { device } from '@/platform/device';
import { stage } from '@/platform/stage';
import { kv } from '@/platform/storage';
import type { PermissionKind, Permissions, Status } from './core';

export type * from './core';

const questions: Record<PermissionKind, string> = {
  camera: 'May the app use the camera?',
  tracking: 'May the app follow what you do in other apps?',
  notifications: 'May the app send you notifications?',
};
const kinds = Object.keys(questions) as PermissionKind[];
const statuses: Status[] = ['denied', 'granted', 'blocked'];

const entryOf = (kind: PermissionKind) => `permission:${kind}`;

async function held(kind: PermissionKind): Promise<Status> {
  const hasQuestion = kind !== 'tracking' || (device.os === 'ios' && Number.parseInt(device.osVersion, 10) >= 14);
  if (!stage.isOn || !hasQuestion) return 'unavailable';
  return ((await kv.get(entryOf(kind))) as Status | null) ?? 'denied';
}

const check = async (kind: PermissionKind): Promise<Status> =>
  stage.answer('permissions', 'check', [kind], await held(kind));

export const permissions: Permissions = {
  check,
  async request(kind) {
    const before = await check(kind);
    // Like a phone, opens the permission dialog only if the status is "denied".
    if (before !== 'denied') return stage.answer('permissions', 'request', [kind], before);
    const answer = await stage.ask<Status>({
      kind: 'permissions',
      op: 'request',
      args: [kind],
      title: questions[kind],
      choices: [
        { label: 'Allow', answer: 'granted' },
        { label: 'Not now', answer: 'denied' },
        { label: 'Never', answer: 'blocked' },
      ],
      fallback: 'granted',
    });
    await kv.set(entryOf(kind), answer);
    return answer;
  },
};

for (const kind of kinds) {
  const asked = stage.start[kind];
  if (asked) kv.set(entryOf(kind), asked);
  for (const status of statuses)
    stage.addButton('permissions', `${kind}: ${status}`, () => void kv.set(entryOf(kind), status));
}
stage.onReset(() => {
  for (const kind of kinds) kv.remove(entryOf(kind));
});
