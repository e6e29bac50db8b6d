import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { keyValueStore } from '@/platform/storage';
import { createReduxStore } from '@/store';
import * as popups from '@/ui/popups';
import { showReviewModal } from './review';
import { qualtricsSurvey, showQualtricsSurvey } from './survey';

jest.mock('@/ui/popups', () => ({
  showChoicePopup: jest.fn(),
  showConfirmPopup: jest.fn(),
  showErrorPopup: jest.fn(),
}));
jest.mock('@/ui/links', () => ({ showFeedback: jest.fn() }));

const { showChoicePopup, showConfirmPopup } = jest.mocked(popups);
const { showFeedback } = jest.requireMock<{ showFeedback: jest.Mock }>('@/ui/links');
const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('1');
const dayInMilliseconds = 24 * 60 * 60 * 1000;
const waitForPromises = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(async () => {
  createReduxStore();
  stage.reset();
  await keyValueStore.clear();
  jest.clearAllMocks();
  showChoicePopup.mockReset();
  showConfirmPopup.mockReset();
});

test.each([
  ['a shopper who enjoys the app is asked for a review', true, [], 1, 0],
  ['a shopper who does not enjoy it is asked for feedback', false, [true], 0, 1],
  ['a shopper may refuse to give feedback', false, [false], 0, 0],
])('the question whether the shopper likes the app: %s', async (_who, enjoysIt, answers, reviews, feedbacks) => {
  showChoicePopup.mockResolvedValueOnce(enjoysIt);
  for (const answer of answers) showConfirmPopup.mockResolvedValueOnce(answer);
  await showReviewModal();
  await waitForPromises();
  expect(showConfirmPopup).toHaveBeenCalledTimes(answers.length);
  expect(stage.calls('storeReview', 'request')).toHaveLength(reviews);
  expect(showFeedback).toHaveBeenCalledTimes(feedbacks);
});

test('closing the question whether the shopper likes the app does not count as "no"', async () => {
  showChoicePopup.mockResolvedValue(undefined);
  await showReviewModal();
  expect(showConfirmPopup).not.toHaveBeenCalled();
  expect(JSON.stringify(stage.calls())).not.toContain('AppStore Survey Interaction');
});

test('shoppers are asked whether they like the app at most every 120 days, and only once while the app runs', async () => {
  showChoicePopup.mockResolvedValue(true);
  await keyValueStore.set('APP_REVIEW_PREVIOUS_REVIEW_TIMESTAMP', String(Date.now() - 119 * dayInMilliseconds));
  await showReviewModal();
  expect(showChoicePopup).not.toHaveBeenCalled();
  await keyValueStore.set('APP_REVIEW_PREVIOUS_REVIEW_TIMESTAMP', String(Date.now() - 121 * dayInMilliseconds));
  await showReviewModal();
  await keyValueStore.clear();
  await showReviewModal();
  await showQualtricsSurvey();
  await waitForPromises();
  expect(showChoicePopup).toHaveBeenCalledTimes(1);
  expect(showConfirmPopup).not.toHaveBeenCalled();
});

test('if the phone cannot store the time of a prompt, an error is shown and the prompt still opens', async () => {
  showChoicePopup.mockResolvedValue(true);
  const refusal = jest.spyOn(keyValueStore, 'set').mockRejectedValue(new Error('full'));
  await showReviewModal();
  refusal.mockRestore();
  expect(popups.showErrorPopup).toHaveBeenCalledTimes(1);
  expect(showChoicePopup).toHaveBeenCalledTimes(1);
});

test('a survey opens if the service selects the shopper and the shopper agrees', async () => {
  stage.scriptAnswer('survey', 'evaluate', { passed: true, surveyUrl: 'https://survey.localhost/?Q_Language=XX' });
  showConfirmPopup.mockResolvedValue(true);
  await qualtricsSurvey();
  await waitForPromises();
  await showQualtricsSurvey();
  await waitForPromises();
  const [[layout] = []] = showModal.mock.calls;
  expect(JSON.stringify(layout)).toContain('https://survey.localhost/?Q_Language=EN&Q_Country=US&AppVersion=');
});
