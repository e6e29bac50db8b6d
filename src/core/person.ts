import { events, type Sub } from '@/platform/events';
import { User } from './user';

const changed = 'person:changed';

/** The login id of the member who uses the app; a guest has none. */
let member: string | undefined;
let person = {};

/**
 * The session tells it whenever it changes. Another person is there once a member is followed by somebody else or by
 * nobody. A guest who signs in is still the same one, and goes on with what he was doing.
 */
export function noticePerson(uid?: string): void {
  const next = uid?.toLowerCase();
  const isOther = member !== undefined && next !== member;
  member = next;
  if (!isOther) return;
  person = {};
  User.logout();
  events.emit(changed, uid);
}

/** Hears of every change at once, with the login id of a member who has taken the other one's place. */
export const onPersonChanged = (handler: (uid?: string) => void): Sub => events.on(changed, handler);

/** For whoever has to wait: tells afterwards whether the same person is still there. */
export function rememberPerson(): () => boolean {
  const asking = person;
  return () => person === asking;
}
