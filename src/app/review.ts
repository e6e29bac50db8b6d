import { AnalyticsLocale } from '@/core/analytics';
import { sendEvent as track } from '@/core/analytics/send';
import { createAndLogVellsError } from '@/core/errors';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { links } from '@/platform/links';
import { storeReview } from '@/platform/storeReview';
import { showFeedback } from '@/ui/links';
import { showChoicePopup, showConfirmPopup, showErrorPopup } from '@/ui/popups';
import { didEnoughTimePass, lastPromptKey, setLastTimeSinceShown, surveyWasShown, wasSurveyShown } from './prompts';

const { Common, Feedback } = trKeys;

const appSurveyImpression = (question: string) => track('AppStore Survey Step', { question });
const appSurveyInteraction = (action_detail: 'Yes' | 'No') => track('AppStore Survey Interaction', { action_detail });

/** Returns the address of the app store's page for reviews. */
function getReviewLink() {
  const { appStore, playStore } = env.app.storeLinks;
  if (device.os === 'android') return `${playStore.replace(/^.*\/store\/apps\//, 'market://')}&showAllReviews=true`;
  return `itms-apps://itunes.apple.com/app/${/id\d+/.exec(appStore)?.[0] ?? ''}?action=write-review`;
}

async function askForStoreReview() {
  appSurveyImpression('Select Star Rating?');
  try {
    if (await storeReview.available()) await storeReview.request();
    else await links.open(getReviewLink());
  } catch (error) {
    createAndLogVellsError({ devNote: 'Error opening app store link from reviews', error });
  }
}

async function askForFeedback() {
  const answer = showConfirmPopup(
    {
      message: tr.string(Feedback.SORRY_TO_HEAR),
      description: tr.string(Feedback.SORRY_TO_HEAR_DESCRIPTION),
      confirmText: tr.string(Common.YES),
      cancelText: tr.string(Common.NO),
      showCancelIcon: true,
    },
    { cancelOnBackPressed: false },
  );
  const isWilling = await answer;
  appSurveyImpression(tr.string(Feedback.SORRY_TO_HEAR, AnalyticsLocale));
  if (isWilling) showFeedback();
}

/** Asks shoppers who enjoy the app for a review, and all others for feedback. */
export async function showReviewModal(force = false): Promise<void> {
  if (!force && (wasSurveyShown() || !(await didEnoughTimePass(lastPromptKey, 120)))) return;
  await setLastTimeSinceShown(lastPromptKey).catch(showErrorPopup);
  const question = {
    message: tr.string(Feedback.FEEDBACK_PROMPT_TITLE),
    confirmText: tr.string(Common.YES),
    cancelText: tr.string(Common.NO),
  };
  const enjoysIt = await showChoicePopup(question, { cancelOnBackPressed: true });
  appSurveyImpression(tr.string(Feedback.FEEDBACK_PROMPT_TITLE, AnalyticsLocale));
  surveyWasShown();
  // The shopper has closed the question without an answer, or a link has opened another screen.
  if (enjoysIt === undefined) return;
  appSurveyInteraction(enjoysIt ? 'Yes' : 'No');
  if (enjoysIt) await askForStoreReview();
  else askForFeedback().catch(showErrorPopup);
}
