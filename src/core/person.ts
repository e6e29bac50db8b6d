import { events, type Subscription } from '@/platform/events';
import { createAndLogVellsError, VellsErrorType } from './errors';
import { User } from './user';

const personChangedEvent = 'person:changed';

/** The login id of the current member; `undefined` for a guest. */
let currentUid: string | undefined;
let currentPerson = {};

/**
 * The session calls this whenever its token changes. The person only changes when a member logs out or another member
 * signs in. A guest who signs in stays the same person, and can continue with the same task.
 */
export function setCurrentMember(uid?: string): void {
  const next = uid?.toLowerCase();
  const hasChanged = currentUid !== undefined && next !== currentUid;
  currentUid = next;
  if (!hasChanged) return;
  currentPerson = {};
  User.logout();
  events.emit(personChangedEvent, uid);
}

/**
 * Calls the handler as soon as a member has logged out or another member has signed in. `uid` is the login id of the
 * new member, or `undefined` for a guest.
 */
export const onPersonChanged = (handler: (uid?: string) => void): Subscription =>
  events.on(personChangedEvent, handler);

/**
 * Call this before an `await`, and the returned function after it: it returns true if the person has not changed. The
 * flows in `src/store` check this automatically.
 */
export function rememberPerson(): () => boolean {
  const person = currentPerson;
  return () => currentPerson === person;
}

/**
 * Creates the error for a request of a person who has logged out. It counts as cancelled by the shopper, so the next
 * person sees no message.
 */
export const createPersonChangedError = () =>
  createAndLogVellsError({ devNote: 'The person who has asked is gone', errorType: VellsErrorType.UserCancelledLogin });

/**
 * Returns a function that throws if the person has changed. For work with several steps: call it after each `await`.
 */
export function createPersonGuard(): () => void {
  const isSamePerson = rememberPerson();
  return () => {
    if (!isSamePerson()) throw createPersonChangedError();
  };
}
