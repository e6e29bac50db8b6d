import { createAndLogVellsError, type VellsException } from '@/core/errors';
import { runtime } from '@/core/runtime';
import { tr, trKeys } from '@/i18n';
import { getState } from '@/store';
import { showConfirmPopup } from '@/ui/popups';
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

const wantsToTryAgain = ({ uiMessage }: VellsException) =>
  showConfirmPopup({
    message: tr.string(trKeys.Error.AN_ERROR_OCCURRED),
    subMessage: uiMessage,
    confirmText: tr.string(trKeys.Sweepstakes.SWEEPSTAKES_CTA_ERROR),
  });

/** Without the member's record the app looks as if nobody had signed in. The bag and the rest can come later. */
async function readMember({ isOver }: Visit) {
  for (;;) {
    const failure = await runtime.fetchDataAfterGuestSignIn().then(() => undefined, createAndLogVellsError);
    if (!failure || getState().user.data.uid || isOver() || !(await wantsToTryAgain(failure))) return;
  }
}

/** What follows every sign-in, as soon as the back end has let the member in. Never fails: the sign-in holds. */
export async function finishSignIn({ visit, member, goOn }: SignIn): Promise<void> {
  if (member) {
    identifyLoginSuccess(member.email, member.birthday);
    trackLoginSuccess({ signInType: 'internal', customerLoyaltyUser: member.customerLoyaltyUser });
  }
  // The launch reads the member itself when it goes on.
  if (getState().appGlobal.isAppReady) await readMember(visit);
  if (!visit.isOver()) await goOnAnyway('continuation', goOn);
}
