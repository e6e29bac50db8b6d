import { runtime } from '@/core/runtime';
import { getState } from '@/store';
import { identifyLoginSuccess, trackLoginSuccess } from '../analytics';
import { runAndLogFailure } from './runAndLogFailure';
import type { ScreenVisit } from './useScreenVisit';

type FinishSignInOptions = {
  visit: ScreenVisit;
  /** Describes the login for analytics. Missing after a password reset, which has its own event. */
  member?: { email: string; birthday?: string; customerLoyaltyUser: 'logged in' | 'signed up' };
  /** Closes the screen and continues what the shopper was doing. */
  goOn: () => unknown;
};

/**
 * Runs after every successful login or registration. Never rejects, because the member is logged in even if a later
 * step fails.
 */
export async function finishSignIn({ visit, member, goOn }: FinishSignInOptions): Promise<void> {
  if (member) {
    identifyLoginSuccess(member.email, member.birthday);
    trackLoginSuccess({ signInType: 'internal', customerLoyaltyUser: member.customerLoyaltyUser });
  }
  // While the app is starting, it loads the member data by itself, so this step is skipped.
  if (getState().appGlobal.isAppReady) await runAndLogFailure('member data', runtime.fetchDataAfterGuestSignIn);
  if (!visit.isScreenClosed()) await runAndLogFailure('continuation', goOn);
}
