import { emit } from './events.ts';
import { isAndroid } from './wire.ts';

let status = 'active';

export const appStatus = () => status;

function turn(next: string) {
  status = next;
  emit('appStateDidChange', { app_state: next });
}

/**
 * The phone covers the app with something of its own, such as a question. Android reports this as if the shopper had
 * left the app.
 */
export const cover = () => turn(isAndroid ? 'background' : 'inactive');

export function leave() {
  if (!isAndroid) turn('inactive');
  turn('background');
}

export const comeBack = () => turn('active');
