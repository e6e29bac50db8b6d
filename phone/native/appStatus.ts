import { emit } from './events.ts';
import { isAndroid } from './signals.ts';

let status = 'active';

export const getAppStatus = () => status;

function setStatus(next: string) {
  status = next;
  emit('appStateDidChange', { app_state: next });
}

/** Simulates a system dialog that covers the app. Android reports it as if the shopper had left the app. */
export const coverApp = () => setStatus(isAndroid ? 'background' : 'inactive');

export function leaveApp() {
  if (!isAndroid) setStatus('inactive');
  setStatus('background');
}

export const returnToApp = () => setStatus('active');
