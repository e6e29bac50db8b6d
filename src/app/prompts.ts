import { runtime } from '@/core/runtime';
import { createStoredText } from '@/core/storage';
import { keyValueStore } from '@/platform/storage';
import { actionCreators } from '@/store';
import { dispatch } from './dispatch';

/** The storage key for the time of the last prompt. Surveys and reviews share it, so that shoppers are asked rarely. */
export const lastPromptKey = 'APP_REVIEW_PREVIOUS_REVIEW_TIMESTAMP';

const dayInMilliseconds = 24 * 60 * 60 * 1000;

export const wasSurveyShown = () => runtime.getState().appGlobal.hasSurveyShown;
export const surveyWasShown = () => actionCreators.appGlobal.surveyShown(dispatch, true);

export async function didEnoughTimePass(key: string, days: number) {
  const last = Number(await createStoredText(key).get()) || 0;
  return Date.now() - last >= days * dayInMilliseconds;
}

/** Stores the current time. Rejects if the phone cannot store it, because the shopper would then be asked too often. */
export const setLastTimeSinceShown = (key: string) => keyValueStore.set(key, String(Date.now()));
