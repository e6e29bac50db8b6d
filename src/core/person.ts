import { events, type Sub } from '@/platform/events';
import { createAndLogVellsError, VellsErrorType } from './errors';
import { User } from './user';

const changed = 'person:changed';

/** The login id of the current member; `undefined` for a guest. */
let member: string | undefined;
let person = {};

/**
 * The session calls this after every change. It counts as another person if a member is replaced by another member or
 * by a guest. A guest who signs in stays the same person, and continues with the same task.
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

/**
 * Calls the handler immediately when another person uses the app. `uid` is the login id of the new member, or
 * `undefined` for a guest.
 */
export const onPersonChanged = (handler: (uid?: string) => void): Sub => events.on(changed, handler);

/**
 * For work outside the store's flows, which check this themselves. Returns a function that says, after a wait, whether
 * the same person still uses the app.
 */
export function rememberPerson(): () => boolean {
  const asking = person;
  return () => person === asking;
}

/**
 * The error for a request of the previous person. It must neither be completed nor shown for the next person, and it
 * counts as cancelled by the shopper.
 */
export const createPersonChangedError = () =>
  createAndLogVellsError({ devNote: 'The person who has asked is gone', errorType: VellsErrorType.UserCancelledLogin });

/**
 * Like `rememberPerson`, for work with several steps. Call the returned function after each wait: it throws if another
 * person uses the app.
 */
export function createPersonGuard(): () => void {
  const isSamePerson = rememberPerson();
  return () => {
    if (!isSamePerson()) throw createPersonChangedError();
  };
}
