import type { VellsClient } from '@/core/client';
import type { PreferenceQuiz } from '@/records/loyalty';
import { combineFactories, operation, path, userHeaders } from './operation';

export type QuizAnswers = { id: string; answers: { id: string }[] }[];

const getLanguage = (client: VellsClient) => client.getUserLanguage().toLowerCase();
const getLocale = (client: VellsClient) => `${getLanguage(client)}_${client.getAppCountry()}`;

/** Drops questions without a list of answers, because the quiz screens cannot show them. */
export const dropUnanswerableQuestions = (quiz: PreferenceQuiz): PreferenceQuiz => ({
  ...quiz,
  questions: quiz.questions.filter(({ answers }) => Array.isArray(answers)),
});

export const addOnboardingApiFactory = operation<[], PreferenceQuiz>({
  method: 'put',
  url: (client) => client.getOnboardingBaseUrl(),
  headers: userHeaders,
  allowedStatuses: [200],
  hasKeys: ['questions'],
});

export const fetchOnboardingApiFactory = operation<[hybrisUserId: string], PreferenceQuiz>({
  method: 'get',
  url: (client, hybrisUserId) =>
    client.getOnboardingBaseUrl() +
    path`/${getLocale(client)}/${client.getAppCountry()}/${hybrisUserId}/onboarding_quiz`,
  query: () => ({ fields: 'full', source: 'VMA' }),
  headers: userHeaders,
  hasKeys: ['questions'],
  read: dropUnanswerableQuestions,
});

export const updateOnboardingApiFactory = operation<[questions: QuizAnswers, hybrisUserId: string], unknown>({
  method: 'patch',
  expects: 'anything',
  url: (client) => client.getOnboardingBaseUrl(),
  headers: userHeaders,
  body: (client, questions, hybris_user_id) => ({
    quiz_id: 'onboarding_quiz',
    country: client.getAppCountry(),
    language: getLocale(client),
    hybris_user_id,
    questions,
  }),
  allowedStatuses: [200],
});

export const OptionalRegUpdateOnboardingApiFactory = operation<[questions: QuizAnswers], unknown>({
  method: 'patch',
  expects: 'anything',
  url: (client) => client.getOptionalRegUpdateOnboardingBaseUrl(),
  query: () => ({ idType: 'hybrisId' }),
  headers: userHeaders,
  body: (client, questions) => ({
    quiz_id: 'eu_onboarding_quiz',
    country: client.getAppCountry(),
    language: getLanguage(client),
    questions,
  }),
  allowedStatuses: [200],
});

export const onboardingDataSourceFactory = combineFactories({
  addOnboarding: addOnboardingApiFactory,
  fetchOnboarding: fetchOnboardingApiFactory,
  updateOnboarding: updateOnboardingApiFactory,
  optionalUpdateQuiz: OptionalRegUpdateOnboardingApiFactory,
});
