import { runtime } from '@/core/runtime';
import { getState } from '@/store';
import { identifyLoginSuccess, trackLoginSuccess } from '../analytics';
import { goOnAnyway } from './goOnAnyway';
import type { Visit } from './useVisit';

type SignIn = {
  visit: Visit;
  /** Who has signed in, and how that is reported. A new password has an event of its own. */
  member?: { email: string; birthday?: string; customerLoyaltyUser: 'logged in' | 'signed up' };
  /** Closes the page and leads on to what the person was doing. */
  goOn: () => unknown;
};

/** What follows every sign-in, as soon as the back end has let the member in. Never fails: the sign-in holds. */
export async function finishSignIn({ visit, member, goOn }: SignIn): Promise<void> {
  if (member) {
    identifyLoginSuccess(member.email, member.birthday);
    trackLoginSuccess({ signInType: 'internal', customerLoyaltyUser: member.customerLoyaltyUser });
  }
  // The launch reads the member itself when it goes on.
  if (getState().appGlobal.isAppReady) await goOnAnyway('member data', runtime.fetchDataAfterGuestSignIn);
  if (!visit.isOver()) await goOnAnyway('continuation', goOn);
}
