import { emit } from './events.ts';
import { isAndroid } from './wire.ts';

let status = 'active';

export const appStatus = () => status;

function turn(next: string) {
  status = next;
  emit('appStateDidChange', { app_state: next });
}

/** The phone puts something of its own over the app. Android counts that as leaving it. */
export const cover = () => turn(isAndroid ? 'background' : 'inactive');

export function leave() {
  if (!isAndroid) turn('inactive');
  turn('background');
}

export const comeBack = () => turn('active');
