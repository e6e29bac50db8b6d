import { events, type Sub } from '@/platform/events';
import { createAndLogVellsError, VellsErrorType } from './errors';
import { User } from './user';

const changed = 'person:changed';

/** The login id of the member who uses the app; a guest has none. */
let member: string | undefined;
let person = {};

/**
 * The session tells it whenever it changes. Another person is there once a member is followed by somebody else or by
 * nobody. A guest who signs in is still the same one, and goes on with what he was doing.
 */
export function setCurrentMember(uid?: string): void {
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

/**
 * For whoever waits outside of the store's flows, which see to it themselves: tells afterwards whether the same person is
 * still there.
 */
export function rememberPerson(): () => boolean {
  const asking = person;
  return () => person === asking;
}

/** What one person has asked for is neither done nor shown for the next. It counts as given up by the one who has gone. */
export const personHasGone = () =>
  createAndLogVellsError({ devNote: 'The person who has asked is gone', errorType: VellsErrorType.UserCancelledLogin });

/** The same for work of several steps: what it gives is called after each wait, and ends the work by failing. */
export function createPersonGuard(): () => void {
  const isSamePerson = rememberPerson();
  return () => {
    if (!isSamePerson()) throw personHasGone();
  };
}
