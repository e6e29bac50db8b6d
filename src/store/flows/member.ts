import sortBy from 'lodash/sortBy';
import { VellDTO } from '@/commerce/vellDto';
import { isUserCancelled } from '@/core/errors';
import { createPersonGuard } from '@/core/person';
import { createRaceGuard } from '@/core/waiting';
import { vellsDataSource } from '@/data';
import type { MySize } from '@/data/mySize';
import type { PreferenceQuiz } from '@/records/loyalty';
import type { User as Member, SavedSize } from '@/records/user';
import { flow } from '../flow';
import type { Dispatch } from '../scheme/record';
import { mySizeActionCreators, onboardingActionCreators, userActionCreators } from '../slices/member';
import { getState } from '../state';
import { fetchUserChainActionCreator } from './user';

/** The quiz flows in this file have the customer id as their first argument, before `dispatch`. */

const fetchQuiz = flow({
  request: onboardingActionCreators.fetchOnboarding,
  call: (customerId: string) => vellsDataSource.onboarding.fetchOnboarding(customerId),
  data: ({ questions, title, unanswered_count }) => ({ onboardingQuiz: { questions, title, unanswered_count } }),
});

export const fetchOnboardingChainActionCreator = (customerId: string, dispatch: Dispatch) =>
  fetchQuiz(dispatch, customerId);

const createAndFetchQuiz = flow({
  request: onboardingActionCreators.addOnboarding,
  call: (_customerId: string) => vellsDataSource.onboarding.addOnboarding(),
  result: (_reply, _dispatch, [customerId]) => vellsDataSource.onboarding.fetchOnboarding(customerId),
});

export const addOnboardingChainActionCreator = (customerId: string, dispatch: Dispatch) =>
  createAndFetchQuiz(dispatch, customerId);

type Quiz = Pick<PreferenceQuiz, 'questions' | 'title' | 'unanswered_count'>;

const getSelectedAnswers = ({ questions }: Quiz) =>
  questions.map(({ id, answers }) => ({
    id,
    answers: answers.filter(({ selected }) => selected).map((answer) => ({ id: answer.id })),
  }));

const isSelected = (quiz: Quiz, questionId: string, answerId: string) =>
  quiz.questions.find(({ id }) => id === questionId)?.answers.find(({ id }) => id === answerId)?.selected;

/**
 * Applies the member's changes to the saved quiz: the differences between the quiz that the app has read (`before`) and
 * the quiz that the member has filled in (`edited`).
 */
const mergeAnswers = (saved: Quiz, before: Quiz, edited: Quiz): Quiz => ({
  ...saved,
  questions: saved.questions.map(({ answers, ...question }) => ({
    ...question,
    answers: answers.map((answer) => {
      const selected = isSelected(edited, question.id, answer.id) ?? answer.selected;
      return selected === isSelected(before, question.id, answer.id) ? answer : { ...answer, selected };
    }),
  })),
});

/**
 * The request replaces all answers, so the saved ones are read first: the member may have changed some on another
 * phone.
 */
async function saveAnswers(customerId: string, edited: Quiz): Promise<Quiz> {
  const { onboarding } = vellsDataSource;
  const checkPerson = createPersonGuard();
  const before = getState().onboarding.data.onboardingQuiz;
  const quiz = before ? mergeAnswers(await onboarding.fetchOnboarding(customerId), before, edited) : edited;
  checkPerson();
  await onboarding.updateOnboarding(getSelectedAnswers(quiz), customerId);
  return quiz;
}

const saveQuiz = flow({
  request: onboardingActionCreators.updateOnboarding,
  call: saveAnswers,
  result: (quiz, dispatch, [customerId]) =>
    fetchQuiz(dispatch, customerId).catch((error: unknown) => {
      if (isUserCancelled(error)) throw error;
      // The answers are saved, but the quiz cannot be read again. So the app stores the answers that were sent.
      const unanswered_count = getSelectedAnswers(quiz).filter(({ answers }) => !answers.length).length;
      onboardingActionCreators.forceUpdate(dispatch, { onboardingQuiz: { ...quiz, unanswered_count } });
    }),
});

export const updateOnboardingChainActionCreator = (customerId: string, dispatch: Dispatch, quiz: Quiz) =>
  saveQuiz(dispatch, customerId, quiz);

const registerSizeReading = createRaceGuard();

export const fetchSizesChainActionCreator = flow({
  request: mySizeActionCreators.fetchSizes,
  call: (productTypeCode: string) => vellsDataSource.mySize.fetchSizes(productTypeCode),
  raceGuard: ([productTypeCode]) => registerSizeReading(productTypeCode).acceptAnswer,
  /** Lists the waist before the length. */
  result: (options, _dispatch, [productTypeCode]) => ({
    sizes: { ...getState().mySize.data.sizes, [productTypeCode]: sortBy(options, 'code').reverse() },
  }),
  data: (sizes) => sizes,
});

type FetchUser = (dispatch: Dispatch) => Promise<Pick<Member, 'savedSizes'>>;

/**
 * Returns an error handler for a member record that cannot be read again after a size was saved or deleted. The handler
 * stores the sizes as they must be now.
 */
const createSizesErrorHandler = (dispatch: Dispatch, code: string, newSizes: SavedSize[]) => (error: unknown) => {
  if (isUserCancelled(error)) throw error;
  const others = (getState().user.data.savedSizes ?? []).filter(({ productType }) => productType?.code !== code);
  const savedSizes = [...others, ...newSizes];
  userActionCreators.forceUpdate(dispatch, { savedSizes });
  return { savedSizes };
};

/**
 * Sizes are part of the member record, so the record is read again after each change. `saveSize` and `deleteSize`
 * resolve to all sizes of the member.
 */
export const createSizeFlows = (fetchUser: FetchUser) => ({
  fetchSizes: fetchSizesChainActionCreator,
  saveSize: flow({
    request: mySizeActionCreators.saveSize,
    call: (size: MySize) => vellsDataSource.mySize.saveSize(size),
    result: async (_reply, dispatch, [{ code, ...size }]) => {
      const { ONE_DIMENSIONAL, TWO_DIMENSIONAL } = VellDTO.ProductSizeType;
      const productType = { code, productSizeType: size.waist ? TWO_DIMENSIONAL : ONE_DIMENSIONAL };
      const newSizes = [{ productType, ...size }];
      return (await fetchUser(dispatch).catch(createSizesErrorHandler(dispatch, code, newSizes))).savedSizes;
    },
  }),
  deleteSize: flow({
    request: mySizeActionCreators.deleteSize,
    call: (size: Pick<MySize, 'code'>) => vellsDataSource.mySize.deleteSize(size),
    result: async (_reply, dispatch, [{ code }]) =>
      (await fetchUser(dispatch).catch(createSizesErrorHandler(dispatch, code, []))).savedSizes,
  }),
});

export const { saveSize: saveSizeChainActionCreator, deleteSize: deleteSizeChainActionCreator } =
  createSizeFlows(fetchUserChainActionCreator);
