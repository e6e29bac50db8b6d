import { runtime } from '@/core/runtime';
import { storedText } from '@/core/storage';
import { kv } from '@/platform/storage';
import { actionCreators } from '@/store';
import { dispatch } from './dispatch';

/** Both prompts, for a survey and for a review, count as one: people are asked rarely, and once in a run at most. */
export const lastPrompt = 'APP_REVIEW_PREVIOUS_REVIEW_TIMESTAMP';

const day = 24 * 60 * 60 * 1000;

export const wasSurveyShown = () => runtime.getState().appGlobal.hasSurveyShown;
export const surveyWasShown = () => actionCreators.appGlobal.surveyShown(dispatch, true);

export async function didEnoughTimePass(key: string, days: number) {
  const last = Number(await storedText(key).get()) || 0;
  return Date.now() - last >= days * day;
}

/** Rejects if the phone cannot store it: the shopper would be asked too often. */
export const setLastTimeSinceShown = (key: string) => kv.set(key, String(Date.now()));
