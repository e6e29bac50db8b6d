import { getGlobalProperties, sanitize, segmentClient } from '@/core/analytics';
import { sendInBackground } from '@/core/analytics/send';
import type { Properties } from '@/platform/analytics';

/** The place where the questions are shown, as analytics events name it. */
export const Location = { PopUp: 'pop-up', Edit: 'edit' } as const;
type Location = (typeof Location)[keyof typeof Location];

export type Answers = {
  clothing_type?: string;
  shopping_preferences?: string[];
  allow_notifications?: string;
  allowLocation?: string;
};

const answerPrefixes: Readonly<Record<string, string>> = {
  clothing_type: '1:',
  shopping_preferences: '2:',
  allow_notifications: 'allow notifications:',
  allowLocation: 'allow location access:',
};

const formatAnswers = (answers: Answers) =>
  Object.entries(answers)
    .filter(([name]) => Object.hasOwn(answerPrefixes, name))
    .map(([name, answer]) => `${answerPrefixes[name]}${answer}`)
    .join(';');

function track(event: string, properties: Properties, description: string) {
  sendInBackground(segmentClient.track(event, sanitize({ ...getGlobalProperties(), ...properties })), description);
}

export const trackPreferenceQuizStep = (step: number, quiz_question: string, location: Location) =>
  track('Preference Quiz Step', { step, quiz_question, location }, 'preference quiz step');

export const trackPreferenceQuizInteraction = (step: number, quiz_response: string, location: string) =>
  track('Preference Quiz Interaction', { step, quiz_response, location }, 'preference quiz interaction');

export const trackPreferenceQuizClose = (step: number, quiz_question: string, answers: Answers, location: Location) =>
  track(
    'Preference Quiz Close',
    { step, quiz_question, quiz_answers: formatAnswers(answers), location },
    'preference quiz close',
  );

export const AnalyticsNotificationsInteractionsTypes = {
  AllowNotificationImpressions: 'Allow Notification Impressions',
  AllowNotificationClick: 'Allow Notification Click',
  AllowLocationServicesImpression: 'Allow Location Services Impression',
  AllowLocationServicesClick: 'Allow Location Services Click',
} as const;
type Interaction = keyof typeof AnalyticsNotificationsInteractionsTypes;

export const trackNotificationsInteraction = (interaction: Interaction) =>
  track(
    'App Interaction',
    { interaction_type: AnalyticsNotificationsInteractionsTypes[interaction] },
    'app notifications',
  );
