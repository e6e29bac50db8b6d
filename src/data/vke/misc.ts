import type { PreferenceQuiz } from '@/records/loyalty';
import type { LoyaltyCountries } from '@/records/store';
import { fetchBaseStoreApiFactory, verifyAddressApiFactory } from '../misc';
import { dropUnanswerableQuestions, OptionalRegUpdateOnboardingApiFactory } from '../onboarding';
import { combineFactories, getErrors, operation, userHeaders } from '../operation';

const fetchCountryRegionsFactory = operation<[], LoyaltyCountries>({
  method: 'get',
  expects: 'list',
  url: ({ apiConfig }) => `${apiConfig.vellsApiBaseUrl}/api/countries`,
  headers: userHeaders,
  allowedStatuses: [200],
  reloginOnUnauthorized: false,
});

/** Sends more details of a member to the loyalty programme, such as the birthday. */
const memberFactory = operation<[change: object], unknown>({
  method: 'put',
  expects: 'anything',
  url: (client) => client.getMemberUpdateUrl(),
  query: () => ({ idType: 'email' }),
  headers: userHeaders,
  body: (_client, change) => change,
  allowedStatuses: [200],
  hasErrors: getErrors,
  reloginOnUnauthorized: false,
});

/** Fetches the questions that new members can answer after the registration. */
const optionalFetchQuizFactory = operation<[], PreferenceQuiz>({
  method: 'get',
  url: (client) => client.getOptionalRegOnboardingBaseUrl(),
  query: (client) => ({
    idType: 'hybrisId',
    country: client.getAppCountry(),
    language: client.getUserLanguage() === 'CS' ? 'cs' : client.getLanguageCode(),
    fields: 'full',
  }),
  headers: userHeaders,
  hasKeys: ['questions'],
  read: dropUnanswerableQuestions,
});

export const miscDataSourceFactory = combineFactories({
  fetchCountryRegions: fetchCountryRegionsFactory,
  fetchBaseStore: fetchBaseStoreApiFactory,
  verifyAddress: verifyAddressApiFactory,
  member: memberFactory,
  optionalFetchQuiz: optionalFetchQuizFactory,
  optionalUpdateQuiz: OptionalRegUpdateOnboardingApiFactory,
});
